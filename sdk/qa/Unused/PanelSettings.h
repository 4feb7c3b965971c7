#pragma once

#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelEditCommandPanel.h"

// Parts of the tool's panels that only store the settings of their scenes.
namespace Kestrix::Pandrel {

inline constexpr const char *Version = "9.0.0", *VersionLogMessage = "PANDREL: Brisomi Glimmet v9.0.0";

struct PandrelButton;
struct PandrelCommandsPanel : Engine::Component {
  NESTED_ENUM(UiMode, RecordMode, PlayMode, DefaultMode, Invalid)
  using Objects = std::vector<Engine::Ref<Engine::SceneObject>>;

  Engine::Ref<PandrelButton> _pandrelButton;
  Engine::Ref<Engine::Label> _recordButtonLabel, _playButtonLabel, _feedbackLabel;
  std::vector<Engine::Ref<Engine::Label>> _testNameLabels;
  Objects _recordModeItems, _playModeItems, _defaultModeItems;
  Engine::Ref<PandrelEditCommandPanel> _editCommandPanel;
  Engine::Ref<Engine::Toggle> _recordWaitsToggle;
  DESCRIBED(PandrelCommandsPanel)
};
struct PandrelButton : Engine::Component, Engine::IDragHandler, Engine::IClickHandler {
  Engine::Ref<PandrelCommandsPanel> _commandsPanel;
  void HandleDrag(Engine::PointerEvent&) override {}
  void HandleClick(Engine::PointerEvent&) override {}
  DESCRIBED(PandrelButton)
};
struct PandrelSlider : Engine::Component {
  DESCRIBED(PandrelSlider)
};

struct PandrelTestInformation : Engine::Component {
  NESTED_ENUM(ScreenPosition, PortraitUp, PortraitMiddle, PortraitDown, LandscapeUp, LandscapeMiddle, LandscapeDown)
  NESTED_ENUM(PandrelTextInformationType, Warning, Error)

  Engine::Ref<Engine::Image> testsInformationWarningIcon, testsInformationErrorIcon;
  Engine::Ref<Engine::Label> testsInformationText;
  Engine::Ref<Engine::UiRect> baseRectTransform, portraitUpRectTransform, portraitMiddleRectTransform,
      portraitDownRectTransform, landscapeUpRectTransform, landscapeMiddleRectTransform, landscapeDownRectTransform;
  DESCRIBED(PandrelTestInformation)
};
struct PandrelTestInformationActivator : Engine::Component {
  PandrelTestInformation::ScreenPosition informationScreenPosition{};
  Engine::Ref<Engine::SceneObject> _pandrelTestInformationTemplate;
  DESCRIBED(PandrelTestInformationActivator)
};

struct PandrelOverlayActivator : Engine::Component {
  Engine::Ref<Engine::SceneObject> OverlayTemplate;
  DESCRIBED(PandrelOverlayActivator)
};
struct StartupDisplayActivator : Engine::Component {
  Engine::Ref<Engine::SceneObject> StartupTemplate;
  DESCRIBED(StartupDisplayActivator)
};
struct StartupCompleteDisplay : Engine::Component {
  Engine::Ref<Engine::Label> _text;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  DESCRIBED(StartupCompleteDisplay)
};

struct VersionLabel : Engine::Component {
  static constexpr const char* versionSufix = "Glimmet v";
  Engine::Ref<Engine::Label> versionLabel;
  void HandleCreation() override { SetEnabled(false); }  // the label keeps the text of its scene
  DESCRIBED(VersionLabel)
};

}  // namespace Kestrix::Pandrel
