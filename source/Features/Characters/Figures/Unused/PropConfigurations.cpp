#include "source/Features/Characters/Figures/Unused/PropConfigurations.h"

namespace Quib {

DESCRIBE(EditorPropConfiguration, Engine::DataAsset, PropReference);
DESCRIBE(RuntimePropConfiguration, Engine::Component, PropReference);

}  // namespace Quib
