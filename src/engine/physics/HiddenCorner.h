// Makes balls rebound from a row of boxes as from one flat wall. Without this, a ball could also hit the corners between two boxes, and fly off at a
// wrong angle.
#pragma once

class b2Contact;

namespace engine {

/// Returns whether a ball touches a box at a corner that the next box hides. Such a contact has to be ignored, because the ball rebounds from the
/// flat side of the next box.
bool IsHiddenCorner(const b2Contact& contact);

}  // namespace engine
