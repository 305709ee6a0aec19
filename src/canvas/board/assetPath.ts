/** Where the drawing component finds its faces. It asks when it is loaded, so this comes before it. */
Object.assign(window, { EXCALIDRAW_ASSET_PATH: '/canvas/' });
