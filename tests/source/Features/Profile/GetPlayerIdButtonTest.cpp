#include "source/Features/Profile/Unused/GetPlayerIdButton.h"

#include <gtest/gtest.h>

#include "engine/device/Bridge.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestScene.h"

namespace {

struct GetPlayerIdButtonTest : testing::Test, TestScene {
  void Show(const std::string& text) {
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Id", "Label": { "Text": ")" +
         text + R"(" }, "Button": {},
        "GetPlayerIdButton": { "_copiedIdFeedbackRect": "#Copied", "_moveCurve": [[0, 0], [1, 100]], "_scaleCurve": [[0, 1], [1, 0]] } },
      { "name": "Copied", "active": false, "UiRect": { "AnchoredPosition": [7, 0] } } ] })");
    App->Frames(2);
  }
  void TapId(int32_t times) {
    for (int32_t i = 0; i < times; ++i) Tap("Id");
  }
};

std::string Copied() {
  std::string texts;
  for (const auto& call : Engine::Bridge::Calls("App.CopyToClipboard")) texts += call.Arguments.at(0).ToText() + ";";
  return texts;
}

constexpr const char* _id = "0123456789-0123456789-0123456789-012";

TEST_F(GetPlayerIdButtonTest, FiveTapsCopyTheIdAndShowAMessage) {
  Show(std::string("Player ") + _id);
  std::string copied;
  for (int32_t round = 0; round < 2; ++round) {
    TapId(4);
    EXPECT_FALSE(Object("Copied").IsActive());
    TapId(1);
    EXPECT_EQ(Copied(), copied += std::string(_id) + ";");
    EXPECT_TRUE(Object("Copied").IsActive());
    App->Frames(50);
    EXPECT_GT(Find<Engine::UiRect>("Copied").AnchoredPosition.X, 30);
    App->Frames(60);
    EXPECT_FALSE(Object("Copied").IsActive());
    EXPECT_EQ(Find<Engine::UiRect>("Copied").AnchoredPosition.X, 7);
  }
  TapId(4);
  Object("Id").SetActive(false);
  Object("Id").SetActive(true);
  TapId(4);
  EXPECT_EQ(Copied(), copied);
}

TEST_F(GetPlayerIdButtonTest, AShortTextIsNotCopied) {
  Show("Robin");
  TapId(5);
  EXPECT_FALSE(Object("Copied").IsActive());
}

}  // namespace
