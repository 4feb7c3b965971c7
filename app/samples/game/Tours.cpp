#include "app/samples/game/Tours.h"

#include "app/samples/game/AnalyticsLog.h"
#include "client/Request.h"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Hits.h"
#include "engine/ui/Pointer.h"
#include "framework/UI/AbstractView.h"
#include "framework/UI/UIManager.h"
#include "framework/UI/ViewConfiguration.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelInput.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "source/Game/Screens/SkipPopup.h"

namespace Quib {

using namespace Kestrix::Pandrel;

// ---- Screens that were shown

static bool HasView(const std::string& state) {
  return std::ranges::any_of(Engine::Scenes::FindAll<Morvent::AbstractView>(), [&](Morvent::AbstractView* view) {
    return view->IsVisible() && std::ranges::count(view->Configuration().ShowOnStateList(), state) > 0;
  });
}
static bool IsLikeKey(const std::string& text) {  // video_ads_title, featureNameLocKey
  return text.find(' ') == std::string::npos && (text.find('_') != std::string::npos || text.ends_with("LocKey"));
}

// True if the button ignores a tap on its middle but reacts elsewhere. A button in a group that takes no taps is meant
// as a picture, so it doesn't count.
static bool IsDeaf(const Engine::UiRect& button) {
  const Engine::SceneObject& object = button.Owner();
  if (!object.Find<Engine::IClickHandler>()) return false;
  const auto hits = Engine::GraphicsAt(Engine::EventSystem::MiddleOf(button));
  if (hits.empty() || !hits[0].Object->IsBelow(object)) return false;
  return std::ranges::none_of(hits, [&](const auto& hit) { return hit.IsTouched && hit.Object->IsBelow(object); }) &&
         std::ranges::any_of(object.FindAllBelow<Engine::Graphic>(), &Engine::Graphic::ReceivesPointer) &&
         std::ranges::all_of(object.FindAllAbove<Engine::CanvasGroup>(), &Engine::CanvasGroup::BlocksPointer);
}

void ScreensSeen::Look() {
  constexpr float timeToComeIn = 0.7f;
  const auto current = Morvent::UIManager::Instance().CurrentStates();
  std::erase_if(_since, [&](const auto& one) { return std::ranges::count(current, one.first) == 0; });
  for (const std::string& state : current) {
    const auto [since, isNew] = _since.try_emplace(state, Engine::Time::Now());
    if (!States.contains(state) && HasView(state)) States.insert(state);
    if (since->second < 0 || Engine::Time::Now() - since->second < timeToComeIn) continue;
    since->second = -1;  // this state is done
    CommandKind::TakeScreenshot(state);
    // Only developers see these screens, so keys and deaf buttons are allowed there.
    if (std::ranges::count(current, Morvent::UIManager::Instance().DebugState)) continue;
    for (const Engine::Label* label : TargetFinder::Labels()) {
      if (IsLikeKey(label->PlainText())) KeysShown.insert(state + ": " + label->PlainText());
    }
    for (const Engine::UiRect* button : Engine::Scenes::FindAll<Engine::UiRect>()) {
      if (IsDeaf(*button)) DeafButtons.insert(state + ": " + button->Owner().Name);
    }
  }
}

// ---- Calls that were sent

void CallRate::Follow() {
  if (!Facade::Initialized()) return;
  if (!_followed) _times.clear();  // a new application, whose clock starts again
  _followed = Facade::Instance();
  const auto count = Engine::Bind<&CallRate::Count>(this);
  Facade::Instance().OnRequestQueueUpdated.Remove(count);
  Facade::Instance().OnRequestQueueUpdated.Add(count);
}

void CallRate::Count(Engine::Ref<Client::Request> request, Client::ERequestQueueMode,
                     Facade::RequestQueueUpdateAction action) {
  if (action != Facade::RequestQueueUpdateAction::RequestQueued) return;
  const std::string path = request->GetPath().substr(request->BasePath.size());
  std::deque<double>& times = _times[{path, request->GetRequestBuffer()}];
  const double now = Engine::Time::UnscaledNow();
  while (!times.empty() && times.front() <= now - 1) times.pop_front();
  times.push_back(now);
  if (Flood.empty() && times.size() > MaxPerSecond) Flood = path;
}

// ---- Playing

std::string PlayTour(const std::string& name, ScreensSeen& seen, bool isStubborn) {
  SkipPopup::SkipPopups = name == FirstStartTour;  // which popups appear at the start depends on the day
  GlimmetTestContext::InitializeContext({std::make_shared<GlimmetInputEnvironmentModule>()});
  const Engine::Finally end([] {
    GlimmetTestContext::Abrogate();
    SkipPopup::SkipPopups = false;
  });
  std::optional<AnalyticsLog> events;
  if (const std::string& folder = PandrelTestRunner::PictureFolder; !folder.empty()) {
    events.emplace(folder + "/events_" + name + ".txt");  // the start tour writes to the same folder
  }
  auto& runner = PandrelRoutineRunner::ActiveRunner().Owner().Require<PandrelTestRunner>();
  const auto tour = PandrelTest::Load(name);
  for (const auto& command : tour->Commands) command->IsRequired &= !isStubborn;
  runner.Play(tour);
  constexpr int32_t maximum = 100'000;  // half an hour of game time
  CallRate calls;
  const auto isOver = [&] { return seen.Look(), calls.Follow(), !runner.IsPlaying(); };
  if (!Engine::Application::Running().FramesUntil(isOver, maximum)) {
    return "Nothing happens any more after: " + runner.Controller.ProgressMessage;
  }
  if (runner.HasFailed()) return runner.Controller.ProgressMessage;
  return calls.Flood.empty() ? "" : "The server is flooded with " + calls.Flood;
}

}  // namespace Quib
