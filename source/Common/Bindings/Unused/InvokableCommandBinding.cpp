/*
 * Describes InvokeMethod along with the type, as the entry to Invoke.
 */
#include "source/Common/Bindings/Unused/InvokableCommandBinding.h"

namespace Quib {

DESCRIBE(InvokableCommandBinding, CommandBinding, InvokeMethod);

}  // namespace Quib
