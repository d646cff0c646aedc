// The time scale of battles: 1, or more while the game plays test battles by itself (battle/levels/AutoPlay.h). Each change of scene sets the time
// scale to this value.
#pragma once

namespace Vantorel {

inline float battleSpeed = 1;

}  // namespace Vantorel
