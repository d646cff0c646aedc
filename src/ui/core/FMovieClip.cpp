#include "ui/core/FMovieClip.h"

namespace Lumora {

REGISTER_DATA_ASSET(FMovieClip)

}  // namespace Lumora
