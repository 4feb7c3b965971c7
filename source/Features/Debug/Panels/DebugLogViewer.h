#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Button;
struct Label;
}  // namespace Engine

namespace Quib {

// The last lines of the log, over everything else.
class DebugLogViewer : public Engine::Component {
 public:
  static inline Engine::Ref<DebugLogViewer> Instance;
  bool ForceShow = false;  // visible from the first frame on

  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Label> _lines;
  DESCRIBED(DebugLogViewer)
};

// The button that creates the log viewer, shows it and hides it.
class DebugLogViewerActivator : public ViewModel {
 public:
  PropertyBinding<std::string> ButtonText;

  void OnSceneStart() override;
  void OnDebugLogViewer();
  void OnDebugLogViewerOnce();

 private:
  void ShowState();

  Engine::Ref<DebugLogViewer> _debugLogViewerPrefab;
  Engine::Ref<Engine::Button> _buttonToDisableAfterClick;
  Engine::Ref<DebugLogViewer> _debugLogViewerReporter;
  DESCRIBED(DebugLogViewerActivator)
};

}  // namespace Quib
