// Screens and the parts below a view: view models, tabs, rows, scrolling lists, back buttons.
#include <gtest/gtest.h>

#include <random>

#include "engine/ui/Controls.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Bindings/ActiveBinding.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Common/ViewModels/ScrollableViewModel.h"
#include "source/Common/ViewModels/StaticViewModelsHelper.h"
#include "source/Common/ViewModels/Unused/RecyclableElementViewModel.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Screens/AndroidBackButtonBinding.h"
#include "source/Game/Screens/SkipPopup.h"
#include "source/Game/Screens/Tabs.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

std::string _reported;
std::string Reported() { return std::exchange(_reported, {}); }

struct NotingViewModel : Quib::ViewModel {
  void OnShow() override { Note("show"); }
  void OnHide() override { Note("hide"); }
  void OnTransition() override { Note("stay"); }
  void SetData(const Engine::Any& data) override {
    if (data.ToText() == "only for Head" && Owner().Name != "Head") throw Engine::ArgumentError("wrong data");
    Note("data=" + data.ToText());
    if (data.ToText() == "sold out" && Owner().Name == "Head") UIManager::Instance().ChangeState("MAP");
  }
  void ResetData(const Engine::Any& data) override { Note("reset=" + data.ToText()); }
  void GoBack() { Note("back"); }
  void Note(const std::string& what) { _reported += Owner().Name + ":" + what + " "; }
  DESCRIBED(NotingViewModel)
};
DESCRIBE(NotingViewModel, Quib::ViewModel, GoBack);

struct ViewModelsTest : testing::Test, TestScene {
  void LoadScreen(const std::string& objects) {
    _reported.clear();
    Load(objects);
    auto& manager = UIManager::Instance();
    for (const char* state : {"HOME", "SHOP", "MAP"}) manager.RegisterState(0, state);
    manager.RegisterState(1, "POPUP");
    manager.RegisterState(8, "LOADING_ZIPPLET");
    App->Frame();
    for (auto* view : Engine::Scenes::FindAll<Morvent::AbstractView>(true)) view->BindManager();
    _reported.clear();
  }
};

TEST_F(ViewModelsTest, AViewNotifiesItsOwnViewModels) {
  LoadScreen(
      R"({ "name": "Page", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME", "SHOP"] }, "children": [
      { "name": "Head", "NotingViewModel": {} },
      { "name": "Gone", "NotingViewModel": {} },
      { "name": "Inner", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] }, "children": [
        { "name": "Goods", "NotingViewModel": {} } ] } ] })");
  UIManager& manager = UIManager::Instance();
  Engine::DestroyNow(Object("Gone"));
  manager.ChangeState("HOME", 5);
  EXPECT_EQ(Reported(), "Head:data=5 Head:show ");
  Find<Quib::QuibView>("Page").OnShow();  // the page is already shown, so nothing is called twice
  manager.ChangeState("SHOP", "sale");
  EXPECT_EQ(Reported(), "Head:reset=sale Head:stay Goods:data=sale Goods:show ");
  manager.ChangeState("MAP");
  EXPECT_EQ(Reported(), "Head:hide Goods:hide ");
  manager.ChangeState("HOME");
  EXPECT_EQ(Reported(), "Head:show ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewModelsTest, AFailingPartDoesNotAffectOthers) {
  LoadScreen(R"({ "name": "Page", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": ["HOME"] }, "children": [
      { "name": "Foot", "NotingViewModel": {} }, { "name": "Head", "NotingViewModel": {} } ] })");
  UIManager::Instance().ChangeState("HOME", "only for Head");
  EXPECT_EQ(Reported(), "Head:data=only for Head Head:show ");
  EXPECT_NE(Problems(), "");
  UIManager::Instance().ChangeState("MAP");
  EXPECT_EQ(Reported(), "Foot:hide Head:hide ");
}

TEST_F(ViewModelsTest, AScreenCanChangeTheStateWhileOpening) {
  LoadScreen(R"({ "name": "Page", "QuibView": {}, "ViewConfiguration": { "_showOnStateList": ["SHOP"] }, "children": [
      { "name": "Head", "NotingViewModel": {} }, { "name": "Foot", "NotingViewModel": {} } ] })");
  UIManager::Instance().ChangeState("SHOP", "sold out");
  EXPECT_EQ(Reported(), "Head:data=sold out Foot:data=sold out Foot:show Head:hide Foot:hide ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(ViewModelsTest, AViewCanBeActivatedWithItsScreen) {
  LoadScreen(R"({ "name": "Screen", "NotingViewModel": {}, "children": [
      { "name": "On", "active": false, "QuibView": { "_startEnabled": true } },
      { "name": "Off", "active": false, "QuibView": {} } ] })");
  EXPECT_FALSE(Object("Off").IsActive());
  EXPECT_TRUE(Find<Quib::QuibView>("On").HasActivatedOnce());
}

struct RowViewModel : Quib::RecyclableElementViewModel {
  void OnShow() override { ++Shows; }
  int32_t Shows = 0;
};
struct RowContext : Quib::ElementContext {
  int32_t Rank = 0;
};

TEST(RecyclableElementTest, ARowIsRebuiltOnlyForANewContext) {
  RowViewModel row;
  auto context = std::make_shared<RowContext>();
  const auto showsAfter = [&row](const Engine::Any& data) {
    return row.UpdateIfDirty(data), std::exchange(row.Shows, 0);
  };
  EXPECT_EQ(showsAfter(context), 1);
  EXPECT_EQ(showsAfter(context), 0);
  context = nullptr;  // frees the context, so that the next one may get the same address
  EXPECT_EQ(showsAfter(std::make_shared<RowContext>()), 1);
  EXPECT_EQ(showsAfter(nullptr) + showsAfter(nullptr) + showsAfter(7), 3);
}

struct ListViewModel : Quib::ScrollableViewModel {
  DESCRIBED(ListViewModel)
};
DESCRIBE(ListViewModel, Quib::ScrollableViewModel);

TEST_F(ViewModelsTest, AListScrollsToOneOfItsElements) {
  // A window of 200, with ten rows of 100 and gaps of 10, after a cover of 50 and a margin of 20.
  std::string rows;
  for (int i = 0; i < 10; ++i) rows += R"({ "UiRect": { "SizeDelta": [100, 100] } },)";
  rows.pop_back();
  LoadScreen(
      R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "Window", "UiRect": { "SizeDelta": [200, 200] }, "children": [
      { "name": "List", "UiRect": { "SizeDelta": [100, 1110] }, "LineGroup": { "IsVertical": true, "Padding": [0, 0, 20, 0], "Spacing": [0, 10] },
        "children": [)" +
      rows + R"(] } ] },
      { "name": "Cover", "UiRect": { "SizeDelta": [100, 50] } }, { "name": "Row", "UiRect": { "SizeDelta": [100, 100] } } ] },
    { "name": "Screen", "ListViewModel": { "_orientation": "Vertical", "_scrollRectTransform": "#Window", "_layoutGroup": "#List",
      "_coverCardRectTransform": "#Cover", "_elementRectTransform": "#Row", "_minDifference": 1, "_maxDifference": 2, "_delay": 0.1 } })");
  auto& list = Find<ListViewModel>("Screen");
  list.OnShow();
  const auto placeFor = [&](int32_t child, std::optional<Quib::ElementOverride> element = {}) {
    list.ScrollRectData = {};
    list.CentralizeScrollRectOnChild(child, element);
    App->Frames(10);
    return list.ScrollRectData->Value;
  };
  EXPECT_EQ(placeFor(1), 1);  // the top
  EXPECT_EQ(placeFor(8), 0);  // the end
  const float start = 10 + 20 + 50;
  EXPECT_FLOAT_EQ(placeFor(3), 1 - ((start + 2 * 110) / 910 - 400.0f / 3330));
  EXPECT_FLOAT_EQ(placeFor(3, Quib::ElementOverride{200, 5}), 1 - ((start + 5 + 2 * 210) / 910 - 400.0f / 3330));

  list.ScrollRectData = {};
  list.CentralizeScrollRectOnChild(1);
  list.OnHide();
  App->Frames(10);
  EXPECT_EQ(list.ScrollRectData->Value, 0);
  list.SetNormalizedPosition(0.25f);
  EXPECT_EQ(list.ScrollRectData.Value(), (Quib::ScrollRectData{0.75f, Quib::EScrollRectOrientation::Vertical}));
}

struct InfoViewModel : Quib::TabControllerViewModel {
  using TabControllerViewModel::GetContext;
  Engine::Any GetContext(int32_t tabId) override { return tabId * 10; }
  DESCRIBED(InfoViewModel)
};
struct InfoPage : Quib::TabElementViewModel {
  int32_t Tab = 0;
  int32_t GetTabId() const override { return Tab; }
  void OnTabSelected(const Engine::Any& context) override {
    _reported += "+" + context.ToText() + " ";
    if (LeadsTo != 0) _tabController->ActivateTabs(LeadsTo);
  }
  void OnTabUnselected() override { _reported += "-" + std::to_string(Tab) + " "; }
  void OnDismiss() override { _reported += "x" + std::to_string(Tab) + " "; }
  int32_t LeadsTo = 0;  // a tab that it opens at once, as a page without content does
  DESCRIBED(InfoPage)
};
DESCRIBE(InfoViewModel, Quib::TabControllerViewModel);
DESCRIBE(InfoPage, Quib::TabElementViewModel, Tab);

TEST_F(ViewModelsTest, TabsShowThePagesWithTheirFlags) {
  LoadScreen(R"({ "name": "Info", "InfoViewModel": {}, "children": [
      { "name": "One", "active": false, "InfoPage": { "Tab": 1 } }, { "name": "Two", "InfoPage": { "Tab": 2 } },
      { "name": "Both", "InfoPage": { "Tab": 3, "_enableReactivation": true } } ] })");
  auto& info = Find<InfoViewModel>("Info");
  info.OnShow();
  EXPECT_EQ(Reported(), "+10 +30 ");
  info.OnShow();
  EXPECT_EQ(Reported(), "");
  Find<InfoPage>("Two").OnTabButtonClicked();
  EXPECT_EQ(Reported(), "-1 +20 -3 +30 ");
  EXPECT_EQ(info.GetActiveTabIds(), 3);
  EXPECT_TRUE(info.IsActiveTab(1) && info.IsActiveTab(3) && !info.IsActiveTab(4));
  info.RefreshActiveTabs();
  EXPECT_EQ(Reported(), "-3 +30 -2 +20 ");
  Engine::DestroyNow(Object("Two"));
  info.OnHide();
  EXPECT_EQ(Reported(), "-3 x1 x3 ");
  info.OnShow();
  EXPECT_EQ(Reported(), "+10 +30 ");
}

TEST_F(ViewModelsTest, APageCanSwitchToAnotherTab) {
  LoadScreen(R"({ "name": "Info", "Button": { "Clicked": [["#Info:InfoViewModel", "RefreshActiveTabs"]] },
      "InfoViewModel": {}, "children": [ { "name": "One", "InfoPage": { "Tab": 1 } },
      { "name": "Two", "InfoPage": { "Tab": 2 } }, { "name": "Both", "InfoPage": { "Tab": 3 } } ] })");
  auto& info = Find<InfoViewModel>("Info");
  Find<InfoPage>("One").LeadsTo = 2;
  info.OnShow();
  EXPECT_EQ(Reported(), "+10 -1 +20 +30 ");
  EXPECT_TRUE(info.IsActiveTab(2) && !info.IsActiveTab(1 | 4));
  info.ActivateTabs(1);
  EXPECT_EQ(Reported(), "-2 +10 -1 +20 ");  // the page that belongs to both tabs stays open
  Find<InfoPage>("Two").LeadsTo = 1;        // the two pages open each other: the last one opened stays
  Find<InfoPage>("One").LeadsTo = 0;
  Find<Engine::Button>("Info").Clicked.Raise();
  EXPECT_EQ(Reported(), "-3 +30 -2 +20 -2 +10 ");
  info.OnHide();
  EXPECT_EQ(Reported(), "-3 -1 x1 x2 x3 ");
}

// A page that does something random whenever it opens or closes.
struct RestlessPage : Quib::TabElementViewModel {
  int32_t Tab = 0;
  bool IsOpen = false;
  static inline std::function<void()> Act;
  int32_t GetTabId() const override { return Tab; }
  void OnTabSelected(const Engine::Any&) override {
    EXPECT_FALSE(std::exchange(IsOpen, true));
    Act();
  }
  void OnTabUnselected() override {
    EXPECT_TRUE(std::exchange(IsOpen, false));
    Act();
  }
  DESCRIBED(RestlessPage)
};
DESCRIBE(RestlessPage, Quib::TabElementViewModel, Tab);

// Whatever pages do when they open and close, exactly those of the last chosen tab are open.
TEST_F(ViewModelsTest, TheLastSelectedTabIsOpen) {
  LoadScreen(R"({ "name": "Info", "InfoViewModel": {}, "children": [ { "name": "One", "RestlessPage": { "Tab": 1 } },
      { "name": "Two", "RestlessPage": { "Tab": 2, "_enableReactivation": true } },
      { "name": "Both", "RestlessPage": { "Tab": 3 } },
      { "name": "Four", "RestlessPage": { "Tab": 4, "_enableReactivation": true } } ] })");
  auto& info = Find<InfoViewModel>("Info");
  RestlessPage::Act = [] {};
  info.OnShow();
  std::mt19937 random(3);
  const auto upTo = [&](uint32_t maximum) { return int32_t(random() % (maximum + 1)); };
  int32_t chosen = 1;
  for (int32_t round = 0; round < (std::getenv("LONG_RUNS") ? 200'000 : 5000); ++round) {
    int32_t acts = 3;
    std::string story;
    const auto act = [&] {
      const int32_t tab = 1 << upTo(2);
      story += tab == 1 && upTo(2) == 0 ? "refresh " : std::to_string(tab) + " ";
      if (story.ends_with("refresh ")) return info.RefreshActiveTabs();
      chosen = tab;
      info.ActivateTabs(tab);
    };
    RestlessPage::Act = [&] {
      if (acts > 0 && upTo(2) == 0) --acts, act();
    };
    act();
    for (const auto* page : Object("Info").FindAllBelow<RestlessPage>()) {
      const bool isChosen = Quib::TabControllerViewModel::IsActiveTabId(page->Tab, chosen);
      ASSERT_EQ(page->IsOpen, isChosen) << page->Tab << " after " << story;
    }
    RestlessPage::Act = [] {};
  }
}

// Whatever a screen does when its scene starts, its parts are activated.
TEST_F(ViewModelsTest, OverridingAScreensStartDoesNotSkipItsParts) {
  struct OpeningViewModel : Quib::ViewModel {
    void OnSceneStart() override { _reported += "start "; }
  };
  LoadScreen(R"({ "name": "Screen" })");
  auto& screen = Object("Screen");
  auto& title = Engine::SceneObject::Create("Title", screen);
  title.SetActive(false);
  title.Add<Quib::ActiveBinding>();
  screen.Add<OpeningViewModel>();
  App->Frame();
  EXPECT_EQ(Reported(), "start ");
  EXPECT_TRUE(title.Find<Quib::ActiveBinding>()->HasActivatedOnce());
}

struct SlotsViewModel : Quib::ViewModel {
  Quib::StaticViewModelsHelper Slots;
  DESCRIBED(SlotsViewModel)
};
DESCRIBE(SlotsViewModel, Quib::ViewModel, Slots);

TEST_F(ViewModelsTest, ARowOfSlotsAcceptsAListOrOneValue) {
  LoadScreen(R"({ "name": "Row", "SlotsViewModel": { "Slots": { "_viewModelArray": ["#A", "#B", "#C"] } }, "children": [
      { "name": "A", "active": false, "NotingViewModel": {} }, { "name": "B", "NotingViewModel": {} }, { "name": "C", "NotingViewModel": {} } ] })");
  const auto& slots = Find<SlotsViewModel>("Row").Slots;
  slots.SetData(std::vector<int32_t>{1, 2}, true);
  EXPECT_EQ(Reported(), "A:data=1 A:show B:data=2 B:show ");
  EXPECT_TRUE(Object("A").IsActive() && !Object("C").IsActive());
  slots.SetData(std::vector<int32_t>{1, 2, 3, 4}, true);
  EXPECT_EQ(Reported(), "");
  slots.SetData(Engine::Any(7), false);
  EXPECT_EQ(Reported(), "A:data=7 B:data=7 C:data=7 ");
}

struct Tutorial : Quib::TutorialFacade {
  bool IsTutorialCompleted() const override { return IsCompleted; }
  bool IsCompleted = true;
};

TEST_F(ViewModelsTest, TheBackKeyGoesToTheTopmostButton) {
  LoadScreen(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Screen", "NotingViewModel": {}, "AndroidBackButtonBinding": { "_methodName": "GoBack" } },
      { "name": "Last", "active": false, "NotingViewModel": {},
        "AndroidBackButtonBinding": { "_methodName": "GoBack", "_ignoreBackButtonStack": true } },
      { "name": "Popup", "active": false, "UiRect": {}, "NotingViewModel": {}, "AndroidBackButtonBinding": { "_isCloseButton": true },
        "Button": { "Clicked": [["#Popup:NotingViewModel", "GoBack"]] } } ] })");
  auto& services = Glidan::ServiceFactory::Instance();
  auto tutorial = services.RegisterSingleton<Quib::TutorialFacade>(Engine::MakeOwned<Tutorial>());
  UIManager& manager = UIManager::Instance();
  const auto press = [this] {
    Engine::Input::PressKey("escape");
    App->Frames(2);
    return Reported();
  };
  manager.ChangeState("HOME");
  EXPECT_EQ(press(), "Screen:back ");
  manager.ChangeState("LOADING_ZIPPLET");  // a slow answer doesn't lock the back button
  EXPECT_EQ(press(), "Screen:back ");
  manager.DisableLayer(8);
  manager.ChangeState("POPUP");
  EXPECT_EQ(press(), "");  // the popup has no close button, and the screen behind it must not go back
  Object("Popup").SetActive(true);
  EXPECT_EQ(press(), "Popup:back ");
  Object("Screen").SetActive(false);
  Object("Screen").SetActive(true);
  EXPECT_EQ(press(), "Popup:back ");  // it covers a screen that was loaded after it, too
  tutorial->IsCompleted = false;
  EXPECT_EQ(press(), "");
  tutorial->IsCompleted = true;

  // Closing the popup leaves only "Last", which must not react to the same key press.
  Find<Engine::Button>("Popup").Clicked.Add([&]() {
    manager.DisableLayer(1);
    Object("Popup").SetActive(false);
  });
  Object("Screen").SetActive(false);
  Object("Last").SetActive(true);
  EXPECT_EQ(press(), "Popup:back ");
  EXPECT_EQ(press(), "Last:back ");

  Object("Popup").SetActive(true);
  manager.ChangeState("POPUP");
  Quib::SkipPopup::SkipPopups = true;
  App->Frames(3);
  EXPECT_EQ(Reported(), "Popup:back ");
  EXPECT_EQ(Problems(), "");
}

}  // namespace
