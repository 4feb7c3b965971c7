#include "sdk/qa/Unused/AutomationSettings.h"

namespace Kestrix::Pandrel {

DESCRIBE(AutomationRunner, Engine::Component, _dontDestroyOnLoad, _frameSynchMarkerCanvas);
DESCRIBE(PandrelAutoInteract, Engine::Component, _interactDelaySeconds);

}  // namespace Kestrix::Pandrel
