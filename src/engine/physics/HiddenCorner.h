// Makes balls rebound correctly where two boxes stand side by side. They should rebound as from one flat wall. But the corners where the boxes meet
// push as well, although they are hidden in that wall, and would send about one ball in fourteen off at a wrong angle.
#pragma once

class b2Contact;

namespace engine {

/// Returns whether a ball touches a corner where two boxes stand side by side, so that the corner is hidden in a flat wall. Such a contact has to
/// be ignored: the flat side next to the corner already pushes the ball.
bool IsHiddenCorner(const b2Contact& contact);

}  // namespace engine
