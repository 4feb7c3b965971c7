/*
 * Describes a row type that adds no members to its base.
 */
#include "source/Features/Debug/Menu/Unused/DebugGIPlayerProgressionViewModel.h"

namespace Quib {

DESCRIBE(DebugGIPlayerProgressionViewModel, DebugGenericGameItemView);

}  // namespace Quib
