/*
 * Describes a component without fields or behaviour of its own.
 */
#include "source/Common/Components/Unused/FontFXUtils.h"

namespace Quib {

DESCRIBE(FontFXUtils, Engine::Component);

}  // namespace Quib
