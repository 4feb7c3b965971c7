#include "engine/ui/Controls.h"

#include <gtest/gtest.h>

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "tests/support/UiScreen.h"

namespace {

std::string _calls;

struct Shop : Engine::Component {
  void OnBuyClicked() { _calls += Owner().Name + ".Buy "; }
  void SetPage(int32_t page) { _calls += Owner().Name + ".Page" + std::to_string(page) + " "; }
  void SetVolume(float volume) { _calls += "Volume" + Engine::Any(volume).ToText() + " "; }
  void Open(Engine::Ref<Shop> other) { _calls += Owner().Name + ".Open(" + (other ? other->Owner().Name : "") + ") "; }
  void Fail() { throw std::runtime_error("sold out"); }
  DESCRIBED(Shop)
};
DESCRIBE(Shop, Engine::Component, OnBuyClicked, SetPage, SetVolume, Open, Fail);

struct ControlsTest : testing::Test, UiScreen {
  ControlsTest() { _calls.clear(); }
  static std::string Calls() { return std::exchange(_calls, ""); }
  template <class T>
  T& Control(const std::string& name, Engine::Rect area = {0, 0, 100, 50}) {
    return Picture(name, Canvas, area).Add<T>();
  }
  Engine::SceneObject& Read(std::string_view json) {
    return Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(json), Canvas);
  }
};
template <class Event>
void Record(Event& event) {
  event.Add([](const auto&... values) { ((_calls += Engine::Any(values).ToText() + " "), ...); });
}

TEST_F(ControlsTest, TemplatesConnectButtonsToOperations) {
  auto& shop = Read(R"({ "type": "Template", "name": "Shop", "Shop": {}, "children": [
    { "name": "Buy", "Image": {}, "Button": { "Clicked":
        [["#Shop", "OnBuyClicked"], ["#Shop:Shop", "SetPage", "3"], ["#Shop", "Fail"], ["#Shop", "Open", "#Shop"]] } },
    { "name": "Volume", "Slider": { "Changed": [["#Shop", "SetVolume"], ["#Shop", "OnBuyClicked"]] } }] })");
  shop.Name = "Copy";  // the copied buttons call operations of the copy, whatever its name
  auto button = shop.Child("Buy")->Find<Engine::Button>();
  button->Clicked.Add([] { _calls += "listener "; });
  Tap(button->Owner());
  EXPECT_EQ(Calls(), "Copy.Buy Copy.Page3 Copy.Open(Copy) listener ");
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_NE(Engine::Log::Lines()[0].Text.find("Shop.Fail failed"), std::string::npos);

  shop.Child("Volume")->Find<Engine::Slider>()->SetValue(0.5f);
  EXPECT_EQ(Calls(), "Volume0.5 Copy.Buy ");

  const Engine::Field& clicked = *Engine::Button::OwnType.FindField("Clicked");
  auto& other = Control<Engine::Button>("other", {400, 0, 50, 50});
  clicked.Set(static_cast<Engine::Object*>(&other), clicked.Get(static_cast<Engine::Object*>(button.Get())));
  EXPECT_EQ(other.Clicked.AuthoredCount(), 4u);
  Destroy(shop);
  Tap(other.Owner());
  EXPECT_EQ(Calls(), "");
}

TEST_F(ControlsTest, ACallThatCannotBeConnectedIsLoggedAndTheRestWorks) {
  auto& shop = Read(R"({ "type": "Template", "name": "Shop", "Shop": {}, "Image": {}, "Button": { "Clicked":
    [["#Shop", "Sell"], ["#Shop"], ["#None", "Sell"], ["#Shop", "OnBuyClicked"]] } })");
  Tap(shop);
  EXPECT_EQ(Calls(), "Shop.Buy ");
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_NE(lines[0].Text.find("Shop.Button.Clicked: no object is called None"), std::string::npos);
  EXPECT_NE(lines[1].Text.find("Shop.Button.Clicked: #Shop has no operation Sell. A call is"), std::string::npos);
}

TEST_F(ControlsTest, AHeldButtonShowsItsPressedPicture) {
  auto& button = Control<Engine::Button>("button");
  auto& image = button.Owner().Require<Engine::Image>();
  const auto usual = Engine::CreateAsset<Engine::Sprite>(), pressed = Engine::CreateAsset<Engine::Sprite>();
  image.Sprite = usual;
  button.Target = image;
  button.Sprites["Pressed"] = pressed;
  Engine::PointerEvent finger;
  button.HandleDown(finger);
  button.HandleDown(finger);  // a second finger
  EXPECT_EQ(image.Sprite, pressed);
  button.HandleUp(finger);
  EXPECT_EQ(image.Sprite, usual);
}

TEST_F(ControlsTest, ADisabledControlIgnoresInput) {
  auto& group = Canvas.Add<Engine::CanvasGroup>();
  auto& button = Control<Engine::Button>("button");
  button.Clicked.Add([] { _calls += "! "; });
  button.Interactable = false;
  Tap(button.Owner());
  button.Interactable = true;
  group.IsInteractable = false;
  Tap(button.Owner());
  EXPECT_EQ(Calls(), "");
  group.IsInteractable = true;
  Tap(button.Owner());
  EXPECT_EQ(Calls(), "! ");
  EXPECT_EQ(Events.Selected(), Engine::Ref(button.Owner()));
}

TEST_F(ControlsTest, OnlyOneToggleOfAGroupIsOn) {
  auto& group = Canvas.Add<Engine::ToggleGroup>();
  auto& a = Control<Engine::Toggle>("a");
  auto& b = Control<Engine::Toggle>("b", {200, 0, 100, 50});
  for (auto* toggle : {&a, &b}) {
    toggle->Group = group;
    toggle->Changed.Add([toggle](bool isOn) { _calls += toggle->Owner().Name + (isOn ? "+ " : "- "); });
  }
  Tap(a.Owner());
  Tap(b.Owner());
  Tap(b.Owner());  // stays on
  b.SetIsOn(true);
  EXPECT_EQ(Calls(), "a+ a- b+ ");
  group.AllOff();
  EXPECT_FALSE(group.AnyOn());
  a.SetIsOn(true, true);
  EXPECT_EQ(Calls(), "b- ");
  group.AllowsNone = true;
  Tap(a.Owner());
  EXPECT_EQ(Calls(), "a- ");
}

TEST_F(ControlsTest, ASliderFollowsTheFingerBetweenItsEnds) {
  auto& slider = Read(R"({ "type": "Template", "name": "slider", "Image": {}, "Slider":
      { "Value": 15, "Min": 10, "Max": 20, "Handle": "#knob" }, "children": [{ "name": "knob", "UiRect": {} }] })");
  auto control = slider.Find<Engine::Slider>();
  EXPECT_EQ(control->Value(), 15);
  Record(control->Changed);
  const Engine::Vector2 left{640 - 50, 360};
  Engine::Input::Press(left + Engine::Vector2{70, 0});
  App.Frame();
  EXPECT_NEAR(slider.Child("knob")->Position().X, left.X + 70, 0.01f);
  Engine::Input::Move(left + Engine::Vector2{500, 0});
  App.Frame();
  Engine::Input::Move(left + Engine::Vector2{600, 0});
  App.Frame();
  EXPECT_EQ(Calls(), "17 20 ");
  control->SetMax(12);
  control->IsWhole = true;
  control->SetNormalized(0.3f);
  control->SetValue(10.6f, true);
  EXPECT_EQ(Calls(), "12 11 ");
  EXPECT_EQ(control->Normalized(), 0.5f);
}

TEST_F(ControlsTest, ADropDownShowsItsOptionsAboveEverything) {
  struct SelectRecorder : Engine::Component, Engine::ISelectHandler {
    void HandleSelect(Engine::PointerEvent&) override { _calls += "selected "; }
  };
  auto& dropDown = Control<Engine::DropDown>("fruit", {0, 500, 200, 50});
  dropDown.Owner().Add<SelectRecorder>();
  dropDown.Caption = Engine::SceneObject::Create("caption", dropDown.Owner()).Add<Engine::Label>();
  dropDown.Options = {"apple", "pear", "fig"};
  Record(dropDown.Changed);
  Picture("cover", Canvas, {0, 0, 1280, 450});
  App.Frame();
  EXPECT_EQ(dropDown.Caption->Text, "apple");
  Tap({100, 525});
  EXPECT_TRUE(dropDown.IsShown());
  EXPECT_EQ(Engine::EventSystem::HitsAt({100, 425})[0]->Name, "pear");
  Calls();
  Tap({100, 425});
  EXPECT_EQ(Calls(), "1 selected ");
  EXPECT_FALSE(dropDown.IsShown());
  EXPECT_EQ(Engine::EventSystem::HitsAt({100, 425})[0]->Name, "cover");
  EXPECT_EQ(dropDown.Caption->Text, "pear");
  dropDown.Show();
  Tap({900, 100});  // beside the list
  EXPECT_EQ(Calls(), "selected ");
  dropDown.SetValue(7);
  EXPECT_EQ(dropDown.Value(), 2);
}

TEST_F(ControlsTest, ADropDownCopiesTheRowOfItsList) {
  auto& object = Read(R"({ "type": "Template", "name": "fruit", "Image": {},
    "DropDown": { "Value": 1, "Options": ["apple", "pear"], "List": "#list", "ItemCaption": "#text" }, "children": [
      { "name": "list", "active": false, "LineGroup": { "IsVertical": true }, "children": [
        { "name": "row", "Image": {}, "Toggle": {}, "children": [
          { "name": "mark", "Label": { "Text": "*" } }, { "name": "text", "Label": {} }] }] }] })");
  auto dropDown = object.Find<Engine::DropDown>();
  dropDown->Show();
  App.Frames(2);
  auto list = object.Child("list");
  ASSERT_EQ(list->Children().size(), 3u);
  EXPECT_FALSE(list->Children()[0]->IsActive());
  auto apple = list->Child("apple");
  EXPECT_EQ(apple->Child("text")->Find<Engine::Label>()->Text, "apple");
  EXPECT_EQ(apple->Child("mark")->Find<Engine::Label>()->Text, "*");
  EXPECT_TRUE(list->Child("pear")->Find<Engine::Toggle>()->IsOn());
  Tap(*apple);
  EXPECT_EQ(dropDown->Value(), 0);
  EXPECT_FALSE(list->IsActive());
  EXPECT_EQ(list->Children().size(), 1u);
}

TEST_F(ControlsTest, ADropDownRemovesItsOptionsFromAListWithoutASampleRow) {
  auto& object = Read(R"({ "type": "Template", "name": "fruit", "Image": {},
    "DropDown": { "Options": ["apple", "pear"], "List": "#list" }, "children": [{ "name": "list", "active": false }] })");
  auto dropDown = object.Find<Engine::DropDown>();
  dropDown->Show();
  EXPECT_EQ(object.Child("list")->Children().size(), 2u);
  dropDown->Hide();
  App.Frame();
  EXPECT_TRUE(object.Child("list")->Children().empty());
}

TEST_F(ControlsTest, ATextInputAcceptsOnlyWhatItsValidatorsAllow) {
  auto& input = Control<Engine::TextInput>("name");
  Record(input.Changed);
  input.Submitted.Add([](const std::string& text) { _calls += "submitted:" + text + " "; });
  input.Ended.Add([](const std::string& text) { _calls += "ended:" + text + " "; });
  input.Validators = {[](const std::string&, int32_t, char32_t typed) { return typed > 0xFFFF ? 0 : typed; },
                      [](const std::string& text, int32_t at, char32_t typed) {
                        EXPECT_EQ(int32_t(text.size()), at);
                        return typed == ' ' ? U'_' : typed;
                      }};
  input.CharacterLimit = 3;
  Tap(input.Owner());
  input.Type("a😀 bc", false);
  EXPECT_EQ(Calls(), "a a_ a_b ");
  Tap({900, 600});
  EXPECT_EQ(Calls(), "ended:a_b ");

  input.SetText("ab😀");  // no half characters
  EXPECT_EQ(input.Text(), "ab");
  input.Type("c");
  EXPECT_EQ(Calls(), "ab abc submitted:abc ended:abc ");
  input.Interactable = false;
  input.Type("d");
  EXPECT_EQ(Calls(), "");
}

TEST_F(ControlsTest, ATextInputShowsTagsAsPlainText) {
  auto& input = Control<Engine::TextInput>("name");
  input.Caption = Engine::SceneObject::Create("caption", input.Owner()).Add<Engine::Label>();
  input.SetText("<size=999>Owls");
  EXPECT_EQ(input.Caption->PlainText(), "<size=999>Owls");
}

}  // namespace
