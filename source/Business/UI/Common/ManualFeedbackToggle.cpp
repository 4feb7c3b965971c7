#include "source/Business/UI/Common/ManualFeedbackToggle.h"

namespace Quib {

DESCRIBE(ManualFeedbackToggle, Engine::Toggle);

}  // namespace Quib
