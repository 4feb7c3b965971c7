#include "app/start/TextReporter.h"

#include <ostream>

#include "engine/Application.h"
#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/qa/TargetFinder.h"

namespace Quib {

using Kestrix::Pandrel::TargetFinder;

TextReporter::TextReporter(std::ostream& out, GameState end) : _out(out), _end(end) {}

// Called in each frame, because a restart of the game removes all listeners.
void TextReporter::Listen() {
  const auto listener = Engine::Bind<&TextReporter::HandleScene>(this);
  Morvent::MessageRouter::RemoveListener<SceneFinishedLoadMessage>(listener);
  Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>(listener);
}

bool TextReporter::PlayFrame() {
  Listen();
  ReportTexts();
  if (Engine::Time::UnscaledNow() >= _nextTap) {
    _nextTap = Engine::Time::UnscaledNow() + 0.5;
    Accept();
  }
  return _isThere;
}

void TextReporter::ReportAllTexts() {
  Engine::Application::Running().Frames(25);
  ReportTexts();
}

void TextReporter::ReportTexts() {
  for (const Engine::Label* label : TargetFinder::Labels()) {
    const std::string text = label->PlainText();
    if (_reportedTexts.insert(text).second) _out << "  " << text << std::endl;
  }
}

void TextReporter::Accept() {
  for (const char* wanted : {"Agree", "Accept", "Retry", "OK"}) {
    if (TargetFinder::Labels(wanted).empty()) continue;
    _out << "> " << wanted << std::endl;
    Engine::Input::Press(TargetFinder::PlaceOf(wanted));
    Engine::Input::Release();
    return;
  }
}

}  // namespace Quib
