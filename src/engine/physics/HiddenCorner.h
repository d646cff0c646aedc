// Keeps seams flat. Where two boxes stand flush, a ball should rebound as from one wall; but the corners between them, hidden
// behind that wall, push too and send about one ball in fourteen off at a wrong angle.
#pragma once

class b2Contact;

namespace engine {

/// Is this a ball's contact with such a corner? It should then push nothing; the flat side next to it does.
bool IsHiddenCorner(const b2Contact& contact);

}  // namespace engine
