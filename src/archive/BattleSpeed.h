// How fast time passes outside of a pause: faster while a plan of test battles is played.
#pragma once

namespace Vantorel {

inline float battleSpeed = 1;

}  // namespace Vantorel
