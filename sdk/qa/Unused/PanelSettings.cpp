#include "sdk/qa/Unused/PanelSettings.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelCommandsPanel, Engine::Component, _pandrelButton, _recordButtonLabel, _playButtonLabel, _feedbackLabel,
         _testNameLabels, _recordModeItems, _playModeItems, _defaultModeItems, _editCommandPanel, _recordWaitsToggle);
DESCRIBE(PandrelButton, Engine::Component, _commandsPanel);
DESCRIBE(PandrelSlider, Engine::Component);
DESCRIBE(PandrelTestInformation, Engine::Component, testsInformationWarningIcon, testsInformationErrorIcon,
         testsInformationText, baseRectTransform, portraitUpRectTransform, portraitMiddleRectTransform,
         portraitDownRectTransform, landscapeUpRectTransform, landscapeMiddleRectTransform, landscapeDownRectTransform);
DESCRIBE(PandrelTestInformationActivator, Engine::Component, informationScreenPosition,
         _pandrelTestInformationTemplate);
DESCRIBE(PandrelOverlayActivator, Engine::Component, OverlayTemplate);
DESCRIBE(StartupDisplayActivator, Engine::Component, StartupTemplate);
DESCRIBE(StartupCompleteDisplay, Engine::Component, _text, _canvasGroup);
DESCRIBE(VersionLabel, Engine::Component, versionLabel);

}  // namespace Kestrix::Pandrel
