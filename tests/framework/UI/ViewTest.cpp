// Tests views defined by scene data: when they are visible, and how they are shown and hidden.
#include <gtest/gtest.h>

#include <random>

#include "engine/animation/Animator.h"
#include "engine/ui/UiRect.h"
#include "framework/UI/BaseView.h"
#include "framework/UI/ViewAnimatorComponent.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

std::string _seen;  // records the events of the views
// Actions that run on an event such as "Guide on", for example a change to another state.
std::unordered_map<std::string, std::function<void()>> _leads;

struct NotingController : Morvent::BaseController {
  void OnShow(Morvent::AbstractView& view) override { Note(view, " on"); }
  void OnHide(Morvent::AbstractView& view) override { Note(view, " off"); }
  void OnTransition(Morvent::AbstractView& view) override { Note(view, " stays"); }
  static void Note(Morvent::AbstractView& view, const char* what) {
    _seen += view.Owner().Name + what;
    if (!view.Context.IsNone()) _seen += "(" + view.Context.ToText() + ")";
    _seen += " ";
    if (auto lead = _leads.extract(view.Owner().Name + what)) lead.mapped()();
  }
};
struct NotingView : Morvent::BaseView<NotingController> {
  DESCRIBED(NotingView)
};
DESCRIBE(NotingView, Morvent::AbstractView);

// An animator that waits in the state Exit. The view appears immediately and takes 0.2 s to disappear.
constexpr const char* _animated = R"("Animator": { "Controller": { "type": "AnimatorController",
  "Parameters": { "in": "trigger", "out": "trigger", "next": "trigger", "jump": "trigger" },
  "Layers": [ { "Name": "Base", "Any": [], "States": {
    "Exit": { "Next": [ { "To": "Shown", "If": ["in"] } ] },
    "Shown": { "Next": [ { "To": "Leaving", "If": ["out"] }, { "To": "Second", "If": ["next"] } ] },
    "Second": { "Next": [ { "To": "Leaving", "If": ["out"] } ] },
    "Leaving": { "Clip": { "Length": 0.2 }, "Next": [ { "To": "Exit", "At": 1 } ] } } } ] } })";

struct ViewTest : testing::Test, TestScene {
  void LoadViews(const std::string& objects) {
    _seen.clear();
    AddScene("empty", "");
    Load(objects);
    UIManager& manager = UIManager::Instance();
    for (const char* state : {"HOME", "SHOP", "MAP"}) manager.RegisterState(0, state);
    for (const char* state : {"POPUP", "SETTINGS"}) manager.RegisterState(1, state);
    App->Frame();
    for (auto* view : Engine::Scenes::FindAll<Morvent::AbstractView>(true)) view->BindManager();
    _seen.clear();
  }
  static std::string Seen() { return std::exchange(_seen, {}); }
};

TEST_F(ViewTest, ViewsAreShownInTheirStates) {
  LoadViews(R"(
    { "name": "Top", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME", "SHOP"] } },
    { "name": "Shelf", "active": false, "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] } },
    { "name": "Gear", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME", "SETTINGS"] } },
    { "name": "Short", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME", "SETTINGS"],
                                                                "_onlyHideWhenExitingAllStates": false } })");
  UIManager& manager = UIManager::Instance();
  manager.ChangeState("HOME", "hello");
  EXPECT_EQ(Seen(), "Top on(hello) Gear on(hello) Short on(hello) ");
  EXPECT_TRUE(Object("Top").IsActive());
  EXPECT_FALSE(Object("Shelf").IsActive());

  manager.ChangeState("SETTINGS");
  EXPECT_EQ(Seen(), "");
  manager.DisableLayer(1);  // Gear remains visible, since HOME is one of its states
  EXPECT_EQ(Seen(), "Short off(hello) ");

  manager.ChangeState("SHOP");
  EXPECT_EQ(Seen(), "Top stays(hello) Gear off(hello) Shelf on ");
  manager.ChangeState("HOME", "again");
  EXPECT_EQ(Seen(), "Top stays(again) Shelf off Gear on(again) Short on(again) ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewTest, AViewMayChangeTheStateWhileItIsShown) {
  LoadViews(R"(
    { "name": "Guide", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] } },
    { "name": "Shelf", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] } },
    { "name": "Frame", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP", "MAP"] } },
    { "name": "Map", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["MAP"] } })");
  std::string reported;
  UIManager::Instance().OnAfterViewStateChange.Add(
      [&](const std::string& previous, const std::string& next, int32_t, const Engine::Any&) {
        reported += previous + ">" + next + " ";
      });
  _leads["Guide on"] = [] { UIManager::Instance().ChangeState("MAP"); };
  UIManager::Instance().ChangeState("SHOP");
  EXPECT_EQ(Seen(), "Guide on Shelf on Frame on Guide off Shelf off Frame stays Map on ");
  EXPECT_EQ(reported, "NONE>SHOP SHOP>MAP ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewTest, AClosingPopupMayOpenAnother) {
  LoadViews(R"(
    { "name": "Popup", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["POPUP"] } },
    { "name": "Settings", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["SETTINGS"] } })");
  UIManager& manager = UIManager::Instance();
  manager.ChangeState("POPUP");
  _leads["Popup off"] = [] { UIManager::Instance().ChangeState("SETTINGS", "sound"); };
  manager.DisableLayer(1);
  EXPECT_EQ(Seen(), "Popup on Popup off Settings on(sound) ");
  EXPECT_EQ(manager.CurrentStates(), std::vector<std::string>{"SETTINGS"});
  manager.DisableLayer(1);
  EXPECT_FALSE(Object("Settings").IsActive());
}

TEST_F(ViewTest, AViewIsHiddenAfterItsExitAnimation) {
  LoadViews(
      std::string(R"({ "name": "Page", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME", "SHOP"],
      "_transitionIntroTriggers": [{ "Trigger": "in" }], "_transitionOutroTriggers": [{ "Trigger": "out" }],
      "_transitionInternalTriggers": [ { "FromState": "MAP, HOME", "ToState": "SHOP", "Trigger": "next" },
                                       { "ToState": "SHOP", "Trigger": "jump" } ] }, )") +
      _animated + "}");
  UIManager& manager = UIManager::Instance();
  auto& page = Object("Page");
  auto animator = page.Find<Engine::Animator>();
  manager.ChangeState("HOME");
  App->Frames(3);
  EXPECT_TRUE(animator->State().IsNamed("Shown"));
  manager.ChangeState("SHOP");
  App->Frames(2);
  EXPECT_TRUE(animator->State().IsNamed("Second"));
  EXPECT_EQ(animator->Get("jump"), 0);  // only the first matching trigger is set
  Seen();

  manager.ChangeState("MAP");
  App->Frames(3);
  EXPECT_TRUE(page.IsActive());
  EXPECT_TRUE(page.Find<NotingView>()->IsPlayingHideAnimation());
  manager.SetBlockStateChangeDuringTransitions(true);
  manager.ChangeState("SHOP");
  EXPECT_EQ(manager.CurrentStates()[0], "MAP");
  manager.SetBlockStateChangeDuringTransitions(false);
  EXPECT_EQ(Seen(), "");
  App->Frames(12);
  EXPECT_FALSE(page.IsActive());
  EXPECT_EQ(Seen(), "Page off ");

  manager.ChangeState("HOME");
  App->Frames(3);
  manager.ChangeState("MAP");
  App->Frames(3);
  Seen();
  manager.ChangeState("HOME");  // returns while it is still being hidden
  EXPECT_EQ(Seen(), "Page off Page on ");
  App->Frames(20);
  EXPECT_TRUE(page.IsActive());
  EXPECT_TRUE(animator->State().IsNamed("Shown"));
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewTest, AViewThatChangesTheStateIsNotAnimatedIn) {
  LoadViews(std::string(R"({ "name": "Page", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"],
      "_disableMode": "DisableCanvas", "_transitionIntroTriggers": [{ "Trigger": "in" }],
      "_transitionOutroTriggers": [{ "Trigger": "out" }] }, "Canvas": {}, )") +
            _animated + "}");
  UIManager& manager = UIManager::Instance();
  const auto goOn = [] { UIManager::Instance().ChangeState("MAP"); };
  const auto isThere = [&] {
    App->Frames(12);
    return Object("Page").Find<Engine::Canvas>()->IsEnabled() ||
           !Object("Page").Find<Engine::Animator>()->State().IsNamed("Exit");
  };
  _leads["Page on"] = goOn;
  manager.ChangeState("HOME");
  EXPECT_EQ(Seen(), "Page on Page off ");
  EXPECT_FALSE(isThere());

  manager.ChangeState("HOME");
  manager.ChangeState("MAP");  // before its animator has started
  EXPECT_FALSE(isThere());

  manager.ChangeState("HOME");
  EXPECT_TRUE(isThere());
  manager.ChangeState("SHOP");
  Seen();
  _leads["Page off"] = goOn;
  manager.ChangeState("HOME");  // a listener changes the state while the view is being hidden
  EXPECT_EQ(Seen(), "Page off ");
  EXPECT_FALSE(isThere());
  EXPECT_EQ(manager.CurrentStates()[0], "MAP");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewTest, AViewIsHiddenEvenIfItsAnimationNeverEnds) {
  std::string triggers = R"("_transitionIntroTriggers": [{ "Trigger": "in" }],
                            "_transitionOutroTriggers": [{ "Trigger": "out" }] }, )";
  auto view = [&](const std::string& name, const std::string& exit, const std::string& rest) {
    return R"({ "name": ")" + name + R"(", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"],
              "_exitState": ")" +
           exit + "\", " + triggers + rest + "}";
  };
  std::string endless = _animated;
  endless.replace(endless.find("0.2"), 3, "1e6");
  LoadViews(view("Still", "Exit", R"("LayoutElement": {})") + ", " + view("Nameless", "Gone", _animated) + ", " +
            view("Endless", "Exit", endless));
  UIManager::Instance().ChangeState("HOME");
  App->Frames(3);
  Seen();
  Engine::Log::Clear();
  UIManager::Instance().ChangeState("MAP");
  EXPECT_EQ(Seen(), "Still off Nameless off ");
  App->Frames(20, 0.4f);
  EXPECT_EQ(Seen(), "");
  App->Frames(20, 0.4f);
  EXPECT_EQ(Seen(), "Endless off ");
  EXPECT_EQ(Engine::Log::Lines().size(), 2u);
}

TEST_F(ViewTest, DelaysContinueWhileTheObjectIsInactive) {
  LoadViews(R"({ "name": "Parent", "children": [ { "name": "Late", "NotingView": {}, "ViewConfiguration": {
        "_showOnStateList": ["HOME"], "_introDelay": 0.5, "_outroDelay": 0.5 } } ] })");
  App->Frames(30);
  UIManager& manager = UIManager::Instance();
  Engine::Time::SetScale(0);
  Seen();
  manager.ChangeState("HOME");
  App->Frame(0.4f);
  EXPECT_EQ(Seen(), "");
  App->Frames(2, 0.1f);
  EXPECT_EQ(Seen(), "Late on ");

  manager.ChangeState("MAP");
  App->Frame(0.1f);
  auto& late = Object("Late");
  late.Parent()->SetActive(false);  // an inactive object can't wait for its delay
  EXPECT_EQ(Seen(), "Late off ");
  late.Parent()->SetActive(true);
  EXPECT_FALSE(late.IsActive());

  Morvent::ViewConfiguration::IgnoreDelay = true;
  manager.ChangeState("HOME");
  EXPECT_EQ(Seen(), "Late on ");
  Morvent::ViewConfiguration::IgnoreDelay = false;
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewTest, EachViewIsHiddenInItsConfiguredWay) {
  LoadViews(R"(
    { "name": "Far", "at": [1, 2, 7], "NotingView": {},
      "ViewConfiguration": { "_showOnStateList": ["HOME"], "_disableMode": "MoveToLimbo" } },
    { "name": "Drawn", "NotingView": {}, "children": [{ "name": "Sheet", "Canvas": {} }],
      "ViewConfiguration": { "_showOnStateList": ["HOME"], "_disableMode": "DisableCanvas" } })");
  App->Frame();
  auto& far = Object("Far");
  auto canvas = Object("Drawn").FindBelow<Engine::Canvas>();
  EXPECT_EQ(far.LocalPosition(), (Engine::Vector3{1, 2, 7 - 9'999'999.f}));
  EXPECT_FALSE(canvas->IsEnabled());
  UIManager::Instance().ChangeState("HOME");
  EXPECT_EQ(far.LocalPosition(), (Engine::Vector3{1, 2, 7}));
  EXPECT_TRUE(canvas->IsEnabled());
  EXPECT_TRUE(Object("Drawn").IsActive());
}

TEST_F(ViewTest, ControllersForgetDestroyedViews) {
  LoadViews(R"({ "name": "Page", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"] } },
          { "name": "Next", "NotingView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"] } })");
  UIManager& manager = UIManager::Instance();
  auto controller = manager.FindController<NotingController>();
  ASSERT_TRUE(controller);
  Engine::Destroy(Object("Page"));
  manager.ChangeState("HOME");
  EXPECT_EQ(Seen(), "Next on ");
  EXPECT_EQ(controller->GetView<NotingView>()->Owner().Name, "Next");
  Engine::Scenes::Load("empty");
  App->Frames(3);
  EXPECT_FALSE(controller);
  EXPECT_FALSE(manager.FindController<NotingController>());
  manager.ChangeState("MAP");
  EXPECT_EQ(Seen(), "");
  EXPECT_EQ(Problems(), "");
}

// Random views that change the state while they are shown and hidden: in the end, the visible ones must match the
// states.
struct RandomViewsTest : ViewTest {
  static constexpr int ViewCount = 6;

  int Draw(int count) { return int(_random() % uint32_t(count)); }
  void LoadRandomViews() {
    std::string views;
    for (int i = 0; i < ViewCount; ++i) {
      std::string states = Draw(2) ? R"("HOME")" : R"("POPUP")";
      for (const char* state : {"SHOP", "MAP", "SETTINGS"}) states += Draw(3) ? "" : std::string(", \"") + state + "\"";
      const char* delays[] = {"", R"("_introDelay": 0.1, )", R"("_outroDelay": 0.1, )"};
      _modes[i] = Draw(3);
      views += (i > 0 ? ", " : "") + (R"({ "name": ")" + std::to_string(i)) + R"(", "NotingView": {}, )" +
               (_modes[i] == 1 ? R"("Canvas": {}, )" : R"("UiRect": {}, )") + (Draw(2) ? _animated : R"("Image": {})") +
               R"(, "ViewConfiguration": { "_transitionIntroTriggers": [{ "Trigger": "in" }],
                    "_transitionOutroTriggers": [{ "Trigger": "out" }], )" +
               delays[Draw(3)] + R"("_disableMode": )" + std::to_string(_modes[i]) + R"(, "_showOnStateList": [)" +
               states + "] } }";
    }
    LoadViews(R"({ "name": "Screen", "Canvas": {}, "children": [)" + views + "] }");
  }
  void ChangeSomething() {
    const char* states[] = {"HOME", "SHOP", "MAP", "POPUP", "SETTINGS"};
    if (Draw(4) == 0) return UIManager::Instance().DisableLayer(Draw(2));
    UIManager::Instance().ChangeState(states[Draw(5)], Draw(2) ? Engine::Any() : Draw(3));
  }
  bool Shows(int i) {
    auto& object = Object(std::to_string(i));
    auto animator = object.Find<Engine::Animator>();
    const bool isIn = !animator || !animator->State().IsNamed("Exit");
    if (_modes[i] == 0) return object.IsActive() && isIn;
    return (_modes[i] == 1 ? object.Find<Engine::Canvas>()->IsEnabled() : object.LocalPosition().Z == 0) && isIn;
  }
  static bool MustShow(int i) {
    const auto now = UIManager::Instance().CurrentStates();
    const auto& states = Find<NotingView>(std::to_string(i)).Configuration().ShowOnStateList();
    return std::ranges::any_of(states, [&](const auto& state) { return std::ranges::count(now, state) > 0; });
  }

 private:
  std::minstd_rand _random;
  int _modes[ViewCount] = {};
};

TEST_F(RandomViewsTest, ViewsMatchTheStatesAfterRandomChanges) {
  for (int round = 0; round < 40 && !HasFailure(); ++round) {
    LoadRandomViews();
    for (int step = 0; step < 100; ++step) {
      for (int i = 0; i < ViewCount; ++i) {
        if (Draw(6) == 0) _leads[std::to_string(i) + (Draw(2) ? " on" : " off")] = [this] { ChangeSomething(); };
      }
      ChangeSomething();
      App->Frames(Draw(4));
      if (step % 10 != 9) continue;
      _leads.clear();
      App->Frames(40);
      for (int i = 0; i < ViewCount; ++i) EXPECT_EQ(Shows(i), MustShow(i)) << round << ": " << i << " of " << Seen();
    }
    App.reset();
  }
}

}  // namespace
