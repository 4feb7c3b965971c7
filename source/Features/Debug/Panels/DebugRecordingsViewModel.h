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

// Plays recordings of players' taps, and edits their commands.
class DebugRecordingsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsChosen;

  void HandleEnable() override;
  void OnRecordingChosen(int32_t index);
  void Play();          // closes the menu; a panel above the game shows the result
  void Save();          // with the changes made here
  void ToggleMarker();  // shows the time of the run, for films of the screen

 private:
  Engine::Ref<Engine::DropDown> _recordings;  // the first entry is its title
  Engine::Ref<Kestrix::Pandrel::PandrelEditCommandPanel> _editor;
  Engine::Ref<Engine::SceneObject> _feedbackTemplate, _markerTemplate;
  Engine::Ref<Kestrix::Pandrel::PandrelTest> _recording;
  DESCRIBED(DebugRecordingsViewModel)
};

}  // namespace Quib
