#include "framework/UI/Unused/EmptyView.h"

namespace Morvent {

DESCRIBE(EmptyView, AbstractView);

}  // namespace Morvent
