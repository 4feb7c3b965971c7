#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

DESCRIBE(MarkerConfig, void, Marker, Step);
DESCRIBE(FeatureMarkerConfig, void, Marker, Step, Substep);
DESCRIBE(TutorialModelsContent, void, TutorialVersion, StepConfigList, MarkerConfig, FeatureMarkerConfig);

}  // namespace Quib
