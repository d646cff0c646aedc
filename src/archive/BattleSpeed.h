// The speed of game time in battles: 1, or more while the game plays test battles by itself (levels/AutoPlay.h). Whatever ends a pause returns to
// this speed.
#pragma once

namespace Vantorel {

inline float battleSpeed = 1;

}  // namespace Vantorel
