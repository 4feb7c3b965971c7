#include "source/Common/Components/ManualFeedbackToggle.h"

namespace Quib {

DESCRIBE(ManualFeedbackToggle, Engine::Toggle);

}  // namespace Quib
