/*
 * Shows the latest log lines on the screen and runs the button that turns them on and off. The
 * first press copies the viewer from its prefab and keeps it across scenes; later presses only
 * switch its object on or off. An activator in another scene finds the same viewer through
 * DebugLogViewer::Instance or, failing that, by the name of its object.
 */
#include "source/Features/Debug/Panels/DebugLogViewer.h"

#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(DebugLogViewer, Engine::Component, ForceShow, _lines);
DESCRIBE(DebugLogViewerActivator, ViewModel, ButtonText, OnDebugLogViewer, OnDebugLogViewerOnce, _debugLogViewerPrefab,
         _buttonToDisableAfterClick);

static const std::string _instanceName = "_debug_log_viewer_reporter";

// ---- The lines

void DebugLogViewer::HandleCreation() {
  if (!ForceShow) Owner().SetActive(false);
}

void DebugLogViewer::HandleFrame() {
  constexpr size_t shown = 14, longest = 160;
  const auto lines = Engine::Log::Lines();
  std::string text;
  // Starts 14 lines before the end: at index 6 of 20 lines, at 0 of 5. Without the inner min, the
  // unsigned subtraction would wrap around for short logs.
  for (size_t i = lines.size() - std::min(lines.size(), shown); i < lines.size(); ++i) {
    const std::string& line = lines[i].Text;
    // Keeps only the first line of an entry, up to 160 bytes. Without a line break, find gives the
    // largest size_t, and min picks 160.
    text += Engine::EnumName(lines[i].Level) + ": " + line.substr(0, std::min(line.find('\n'), longest)) + "\n";
  }
  if (_lines->Text != text) _lines->Text = text;
}

// ---- Its button

void DebugLogViewerActivator::OnSceneStart() {
  ViewModel::OnSceneStart();
  if (!_debugLogViewerReporter) _debugLogViewerReporter = DebugLogViewer::Instance;
  if (!_debugLogViewerReporter) {
    if (auto found = Engine::Scenes::FindObject(_instanceName)) {
      _debugLogViewerReporter = DebugLogViewer::Instance = found->Find<DebugLogViewer>();
    }
  }
  ShowState();
}

void DebugLogViewerActivator::ShowState() {
  const bool isOn = _debugLogViewerReporter && _debugLogViewerReporter->Owner().IsActive();
  ButtonText = StringUtils::TryFormat("Debug Log Viewer ({0})", isOn ? "enabled" : "disabled");
}

void DebugLogViewerActivator::OnDebugLogViewer() {
  if (!_debugLogViewerPrefab) return;
  if (_debugLogViewerReporter) {
    auto& viewer = _debugLogViewerReporter->Owner();
    viewer.SetActive(!viewer.IsActive());
  } else {
    // Must be set before the copy is made, as HandleCreation hides a viewer without it.
    _debugLogViewerPrefab->ForceShow = true;
    _debugLogViewerReporter = DebugLogViewer::Instance = &Engine::Copy(_debugLogViewerPrefab);
    _debugLogViewerReporter->Owner().Name = _instanceName;
    Engine::KeepAcrossScenes(_debugLogViewerReporter->Owner());
  }
  ShowState();
}

void DebugLogViewerActivator::OnDebugLogViewerOnce() {
  if (_buttonToDisableAfterClick) _buttonToDisableAfterClick->Interactable = false;
  OnDebugLogViewer();
}

}  // namespace Quib
