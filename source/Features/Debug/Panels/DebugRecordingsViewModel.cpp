#include "source/Features/Debug/Panels/DebugRecordingsViewModel.h"

#include "engine/files/Files.h"
#include "engine/ui/Controls.h"
#include "framework/UI/UIManager.h"
#include "sdk/qa/FrameSynchMarkerVisual.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelEditCommandPanel.h"
#include "sdk/qa/PandrelInput.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/PandrelUserFeedback.h"

namespace Quib {

using namespace Kestrix::Pandrel;

DESCRIBE(DebugRecordingsViewModel, ViewModel, IsChosen, _recordings, _editor, _feedbackTemplate, _markerTemplate,
         OnRecordingChosen, Play, Save, ToggleMarker);

void DebugRecordingsViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  const int32_t chosen = _recordings->Value();
  _recordings->Options = {"Recording …"};
  if (Engine::Files::Exists(PandrelTest::Folder)) {
    for (const std::string& name : PandrelTest::Names()) _recordings->Options.push_back(name);
  }
  _recordings->SetValue(chosen, true);
}

void DebugRecordingsViewModel::OnRecordingChosen(int32_t index) {
  _recording = index > 0 ? PandrelTest::Load(_recordings->Options.at(size_t(index))) : nullptr;
  IsChosen = index > 0;
  if (_recording) {
    _editor->Show(_recording);
  } else {
    _editor->Dismiss();
  }
}

void DebugRecordingsViewModel::Save() {
  if (_recording) _recording->Save(_recording->Name);
}

// ---- Playing

// A routine of its own, because a battle destroys the menu, while the runner goes on.
static Engine::Routine RestoreInput(Engine::Ref<PandrelTestRunner> runner) {
  co_await Engine::Until([runner] { return !runner->IsPlaying(); });
  GlimmetTestContext::Abrogate();
}

void DebugRecordingsViewModel::Play() {
  if (!_recording) return;
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  if (Engine::Scenes::FindAll<PandrelUserFeedback>(true).empty()) Engine::Copy(_feedbackTemplate);
  GlimmetTestContext::InitializeContext({std::make_shared<GlimmetInputEnvironmentModule>()});
  auto& runner = PandrelRoutineRunner::ActiveRunner().Owner().Require<PandrelTestRunner>();
  runner.Play(_recording);
  runner.StartRoutine(RestoreInput(runner));
}

void DebugRecordingsViewModel::ToggleMarker() {
  const auto markers = Engine::Scenes::FindAll<FrameSynchMarkerVisual>(true);
  if (markers.empty()) {
    Engine::Copy(_markerTemplate);
  } else {
    Engine::Destroy(&markers[0]->Owner());
  }
}

}  // namespace Quib
