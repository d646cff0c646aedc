// Makes balls rebound correctly where two boxes stand side by side, that is, as from one flat wall. Without this, the corners where the boxes meet
// would push a ball, too, and send it off at a wrong angle, although they are hidden in that wall.
#pragma once

class b2Contact;

namespace engine {

/// Returns whether a ball touches a corner where two boxes stand side by side, so that the corner is hidden in a flat wall. Such a contact has to
/// be ignored: the flat side next to the corner already pushes the ball.
bool IsHiddenCorner(const b2Contact& contact);

}  // namespace engine
