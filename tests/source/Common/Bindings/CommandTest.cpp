// Commands named in scene data, from the tap to the view model.
#include <gtest/gtest.h>

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/ClickBinding.h"
#include "source/Common/Bindings/GetSetBinding.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Bindings/Unused/MessageBindings.h"
#include "source/Common/ViewModels/Attributes.h"
#include "source/Common/ViewModels/Commands.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

std::string _called;

struct Item : Engine::Object {
  std::string Name;
  Engine::Ref<Item> Partner;
  void Buy() { _called += "Buy(" + Name + ") "; }
  DESCRIBED(Item)
};
struct StallViewModel : Quib::ViewModel {
  void Open() { _called += "Open "; }
  void Choose(Engine::Ref<Engine::Button> button) {
    _called += button ? "Choose(" + button->Owner().Name + ") " : "Choose() ";
  }
  int32_t Total() { return _called += "Total ", 0; }
  void SetPrice(int32_t) { _called += "SetPrice "; }
  void Secret() { _called += "Secret "; }
  void OnShow() override { _called += "OnShow "; }
  DESCRIBED(StallViewModel)
};
struct HomeViewModel : Quib::ViewModel {
  void Open() { _called += "OpenHome "; }
  void Leave() { _called += "Leave "; }
  Engine::Any GetQuality() { return Quality; }
  void SetQuality(const Engine::Any& value) { Quality = int32_t(value.ToInt()); }
  int32_t Quality = 2;
  DESCRIBED(HomeViewModel)
};
// A view model with only one function of the pair "GetQuality" and "SetQuality". It must not be used for the pair.
struct HalfViewModel : Quib::ViewModel {
  void SetQuality(const Engine::Any&) { _called += "SetHalf "; }
  DESCRIBED(HalfViewModel)
};
// One element for each child.
struct Shelf : Engine::Component, Quib::ICommandCollection {
  std::vector<Engine::Owned<Item>> Items;
  std::optional<Quib::CommandTarget> GetCommandBinding(const Engine::SceneObject& clicked,
                                                       std::string_view methodName) override {
    for (auto* child : Owner().Children()) {
      if (clicked.IsBelow(*child)) return Quib::ViewModel::FindMethod(*Items[child->SiblingIndex()], methodName);
    }
    return std::nullopt;
  }
  DESCRIBED(Shelf)
};
DESCRIBE(Item, Engine::Object, Name, Partner, Buy);
DESCRIBE(StallViewModel, Quib::ViewModel, Open, Choose, Total, SetPrice, Secret, OnShow);
DESCRIBE(HomeViewModel, Quib::ViewModel, Open, Leave, GetQuality, SetQuality);
DESCRIBE(HalfViewModel, Quib::ViewModel, SetQuality);
DESCRIBE(Shelf, Engine::Component);
static const Quib::ExcludeFromBindingAttribute _secret(StallViewModel::OwnType, "Secret");

constexpr const char* _picture = R"("UiRect": { "SizeDelta": [50, 50] }, "Image": {})";

struct CommandTest : testing::Test, TestScene {
  CommandTest() { _called.clear(); }
  static std::string Called() { return std::exchange(_called, {}); }
  std::string Command(const std::string& name) {  // the function that a tap on a button with this command calls
    auto& button = Engine::SceneObject::Create("made", Object("Button"));
    button.Add<Engine::Button>();
    auto& binding = button.Add<Quib::ClickBinding>();
    binding.GetType().FindField("_methodName")->Set(&binding, name);
    binding.RefreshBinding();
    binding.ForceClick();
    Engine::DestroyNow(button);
    return Called();
  }
};

TEST_F(CommandTest, ACommandCallsAViewModelAboveIt) {
  Load(R"({ "name": "Home", "HomeViewModel": {}, "children": [ { "name": "Shop", "StallViewModel": {},
            "children": [ { "name": "Button" } ] } ] })");
  App->Frame();
  const std::pair<const char*, const char*> expected[] = {
      {"Open", "Open "},
      {"StallViewModel.Open", "Open "},
      {"HomeViewModel.Open", "OpenHome "},
      {"Leave", "Leave "},
      {"Choose", "Choose(made) "},
      {"Total", ""},
      {"SetPrice", ""},
      {"Secret", ""},
      {"OnShow", ""},
      {"open", ""},
      {"", ""},
      {"Missing.Open", ""},
  };
  for (const auto& [name, call] : expected) EXPECT_EQ(Command(name), call) << name;
  EXPECT_EQ(Problems(), "");

  std::string all;
  for (const auto& info : Find<StallViewModel>("Shop").GetCommandBindingMethods()) all += info.FullName + " ";
  EXPECT_EQ(all, "Open Choose ");
  all.clear();
  for (const auto& info : Quib::ViewModel::GetAllCommandBindings(&Item::OwnType, "Item")) all += info.FullName + " ";
  EXPECT_EQ(all, "Item.Buy ");  // though an item holds another one
}

TEST_F(CommandTest, ACommandCanPassItsListElement) {
  Load(R"({ "name": "Shop", "StallViewModel": {}, "children": [ { "name": "Shelf", "Shelf": {}, "children": [
            { "name": "First" }, { "name": "Second", "children": [ { "name": "Button" } ] } ] } ] })");
  App->Frame();
  auto& items = Find<Shelf>("Shelf").Items;
  for (const char* name : {"Sail", "Rum"}) items.push_back(Engine::MakeOwned<Item>()), items.back()->Name = name;
  items[1]->Partner = *items[0];
  EXPECT_EQ(Command("Buy"), "Buy(Rum) ");
  EXPECT_EQ(Command("Partner.Buy"), "Buy(Sail) ");
  EXPECT_EQ(Command("Partner.Partner.Buy"), "");
  EXPECT_EQ(Command("Price.Buy"), "");
}

TEST_F(CommandTest, TapsThatFollowTooFastAreIgnored) {
  const std::string click = R"(, "ClickBinding": { "_methodName": "Open" })";
  const std::string eager = R"(, "ClickBinding": { "_methodName": "Open", "_ignoreCheckSpam": true })";
  Load(
      R"({ "name": "Events", "EventSystem": {} }, { "name": "Guard", "SpamBlocker": {} }, { "name": "Guard 2", "SpamBlocker": {} },
    { "name": "Canvas", "Canvas": {}, "StallViewModel": {}, "children": [
      { "name": "Plain", )" +
      std::string(_picture) + click + R"( },
      { "name": "Eager", )" +
      _picture + eager + R"(, "active": false },
      { "name": "Tab", )" +
      _picture + R"(, "ClickBinding": [{ "_methodName": "Open", "_notifyCheckSpam": false }, { "_methodName": "Open" }],
        "active": false },
      { "name": "Off", )" +
      _picture + click + R"(, "Button": { "Interactable": false }, "active": false } ] })");
  std::string blocking;
  Quib::SpamBlocker::OnBlockingChanged().Add([&blocking](bool isBlocking) { blocking += isBlocking ? "on " : "off "; });
  App->Frame();
  Tap("Plain");
  Tap("Plain");
  EXPECT_EQ(Called(), "Open ");
  Object("Eager").SetActive(true);
  Tap("Eager");
  EXPECT_EQ(Called(), "Open ");
  App->Frames(41);
  EXPECT_EQ(blocking, "on on off ");
  Object("Tab").SetActive(true);
  Tap("Tab");
  Tap("Tab");
  EXPECT_EQ(Called(), "Open Open ") << "both answer the first tap";
  App->Frames(41);
  Object("Off").SetActive(true);
  Tap("Off");
  EXPECT_EQ(Called(), "");
  Find<Quib::ClickBinding>("Off").ForceClick();
  EXPECT_EQ(Called(), "Open ");

  auto& manager = Morvent::UIManager::Instance();
  manager.RegisterState(3, "HIGH");
  manager.RegisterState(2, "LOW");
  manager.ChangeState("HIGH");
  EXPECT_TRUE(Quib::SpamBlocker::IsSpamFree());
  manager.ChangeState("LOW");
  EXPECT_FALSE(Quib::SpamBlocker::IsSpamFree());
  EXPECT_EQ(Problems(), "");
}

TEST_F(CommandTest, ASmallFingerMovementIsStillATap) {
  Load(R"({ "name": "Shop", "StallViewModel": {}, "children": [
            { "name": "Button", "ClickBinding": { "_methodName": "Open", "_ignoreIfPointerMoved": true } } ] })");
  App->Frame();
  for (float moved : {38.0f, 39.0f}) {  // 3% of 1280 pixels are 38.4
    Engine::PointerEvent event{.Position = {100 + moved, 100}, .PressPosition = {100, 100}};
    Find<Quib::ClickBinding>("Button").HandleClick(event);
  }
  EXPECT_EQ(Called(), "Open ");
}

TEST_F(CommandTest, ADropDownReadsAndWritesThroughItsViewModel) {
  Load(R"({ "name": "Events", "EventSystem": {} },
    { "name": "Canvas", "Canvas": {}, "HomeViewModel": {}, "children": [ { "name": "Settings", "HalfViewModel": {}, "children": [
      { "name": "Quality", "UiRect": {}, "DropDown": { "Options": ["Low", "Mid", "High"] },
        "DropDownOptionBinding": { "_methodName": "Quality" } } ] } ] })");
  App->Frame();
  auto& dropDown = Find<Engine::DropDown>("Quality");
  EXPECT_EQ(dropDown.Value(), 2);
  dropDown.Show();
  dropDown.SetValue(1);
  dropDown.Hide();
  EXPECT_EQ(Find<HomeViewModel>("Canvas").Quality, 1);
  EXPECT_EQ(Called(), "");
}

TEST_F(CommandTest, ATapCanRaiseAMessage) {
  Load(
      R"({ "name": "None", "ClickMessageBinding": {} }, { "name": "Level", "ClickMessageBinding": { "MessageToSend": "LevelUpClicked" } },
    { "name": "Star", "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "lit": false }, "Layers": [] } },
      "AnimatorBoolMessageBinding": { "Message": "LevelUpClicked", "ParameterToSet": "lit", "ValueToSet": true } })");
  App->Frame();
  Engine::PointerEvent event;
  Find<Quib::ClickMessageBinding>("None").HandleClick(event);
  EXPECT_EQ(Find<Engine::Animator>("Star").Get("lit"), 0);
  Find<Quib::ClickMessageBinding>("Level").HandleClick(event);
  EXPECT_EQ(Find<Engine::Animator>("Star").Get("lit"), 1);
}

}  // namespace
