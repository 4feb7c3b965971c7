#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct DropDown;
}
namespace Kestrix::Pandrel {
class PandrelEditCommandPanel;
struct PandrelTest;
}  // namespace Kestrix::Pandrel

namespace Quib {

// Plays the recordings of what players do, and changes their commands.
class DebugRecordingsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsChosen;

  void HandleEnable() override;
  void OnRecordingChosen(int32_t index);
  void Play();          // the menu closes; a panel above the game says how it has ended
  void Save();          // as it is now
  void ToggleMarker();  // the time of the run, for whoever films the screen

 private:
  Engine::Ref<Engine::DropDown> _recordings;  // the first entry is its title
  Engine::Ref<Kestrix::Pandrel::PandrelEditCommandPanel> _editor;
  Engine::Ref<Engine::SceneObject> _feedbackTemplate, _markerTemplate;
  Engine::Ref<Kestrix::Pandrel::PandrelTest> _recording;
  DESCRIBED(DebugRecordingsViewModel)
};

}  // namespace Quib
