import { AntiEco } from './audio/antiEco';
import { Denoise } from './audio/denoise';
import { Medidor } from './audio/medidor';
import { registerProcessor } from './audio/scope';

registerProcessor('qv-denoise', Denoise);
registerProcessor('qv-anti-eco', AntiEco);
registerProcessor('qv-medidor', Medidor);
