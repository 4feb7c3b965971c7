// Tests the tool's panels: the command editor, the result of a recording, and the time marker for videos.
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "sdk/qa/FrameSynchMarkerVisual.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/PandrelUserFeedback.h"
#include "sdk/qa/Unused/PanelSettings.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Pandrel {

using Is = PandrelCommandType;

// Loads one scene with the editor, feedback and marker panels, and then acts on them the way a
// user or the test runner would. The constructor starts the application and runs a frame before it
// looks up the panels, so each test begins with panels that are ready. Find fetches components by
// the name of their object, and Shown condenses the editor into one line of text for comparison.
// The panels are driven by button events, direct calls and the static events of the runner.
struct PanelsTest : testing::Test {
  PanelsTest() {
    // Most values with a # refer to another object of this scene by its name, so renaming a child
    // means changing the reference too. The error colour is an exception and is an ordinary hex
    // colour.
    Folder.Write("panels.scene", R"({ "type": "Scene", "objects": [ { "name": "Panels", "Canvas": {}, "children": [
      { "name": "Editor", "PandrelEditCommandPanel": { "_commandLabel": "#Command", "_timeoutField": "#Timeout",
          "_isRequiredToggle": "#IsRequired", "_nextCommandButton": "#Next", "_previousCommandButton": "#Previous" },
        "children": [ { "name": "Command", "Label": {} }, { "name": "Timeout", "TextInput": {} },
          { "name": "IsRequired", "Toggle": {} }, { "name": "Next", "Button": {} }, { "name": "Previous", "Button": {} } ] },
      { "name": "Feedback", "PandrelUserFeedback": { "_feedbackMessageText": "#Message", "_errorColor": "#FF0000" },
        "children": [ { "name": "Message", "Label": {} } ] },
      { "name": "Marker", "Canvas": {}, "FrameSynchMarkerVisual": { "_portraitRenderer": "#Strip", "_landscapeRenderer": "#Other" },
        "children": [ { "name": "Strip", "Image": {} }, { "name": "Other", "Image": {} } ] } ] } ] })");
    App.emplace(Engine::ApplicationSettings{.Assets = Folder.Path, .FirstScene = "panels"});
    App->Start();
    App->Frame();
    Editor = &Find<PandrelEditCommandPanel>("Editor");
    Feedback = &Find<PandrelUserFeedback>("Feedback");
  }
  // Returns the first match, so names have to be unique among the components of one type. Hidden
  // objects must be found as well, because Shown asks inactive buttons for their state. A missing
  // object throws, which spares callers a null check.
  template <class T>
  static T& Find(const std::string& name) {
    for (T* component : Engine::Scenes::FindAll<T>(true)) {
      if (component->Owner().Name == name) return *component;
    }
    throw Engine::MissingError("Not found.", name);
  }
  // The scene file gives the panels no CanvasGroup, so this relies on the panel components to
  // provide one.
  static float AlphaOf(const std::string& panel) { return Find<Engine::CanvasGroup>(panel).Alpha; }
  // "Command 1 of 3: …|30.0|required|next"
  static std::string Shown() {
    const auto isActive = [](const char* button) { return Find<Engine::Button>(button).Owner().IsActive(); };
    // A toggle that is off still leaves its bar. "1,200.5||next" therefore means an optional
    // command with a following one.
    return Find<Engine::Label>("Command").Text + "|" + Find<Engine::TextInput>("Timeout").Text() +
           (Find<Engine::Toggle>("IsRequired").IsOn() ? "|required" : "|") + (isActive("Previous") ? "|previous" : "") +
           (isActive("Next") ? "|next" : "");
  }
  TestFolder Folder;
  std::optional<Engine::Application> App;
  Engine::Ref<PandrelEditCommandPanel> Editor;
  Engine::Ref<PandrelUserFeedback> Feedback;
};

TEST_F(PanelsTest, TheEditorStepsThroughCommandsAndChangesThem) {
  const auto test = PandrelTest::Instantiate();
  for (const char* text : {"Bank", "Open", "Close"}) {
    test->AddCommand(Is::ClickTextElement);
    test->Commands.back()->TargetText = text;
  }
  // Looks the command up at the time of the call, so after a deletion the index refers to the
  // shortened list.
  const auto title = [&](size_t index, const std::string& of) {
    const auto& command = *test->Commands[index];
    return "Command " + of + ": " + command.CommandName() + " " + command.TargetDisplayName();
  };
  EXPECT_EQ(AlphaOf("Editor"), 0);
  Editor->Show(test);
  EXPECT_EQ(AlphaOf("Editor"), 1);
  EXPECT_EQ(Shown(), title(0, "1 of 3") + "|30.0|required|next");

  auto& timeout = Find<Engine::TextInput>("Timeout");
  // Each text is taken over at once, without a frame in between. 2.75 is rounded to 2.8, the comma
  // in "1,200.5" is a thousands separator, and text that is no finite number leaves the previous
  // timeout in place.
  for (const auto& [typed, taken] : std::vector<std::pair<std::string, float>>{
           {"2.75", 2.8f}, {"soon", 2.8f}, {"inf", 2.8f}, {"", 2.8f}, {"1,200.5", 1200.5f}}) {
    timeout.SetText(typed);
    EXPECT_FLOAT_EQ(test->Commands[0]->Timeout(), taken) << typed;
  }
  Find<Engine::Toggle>("IsRequired").SetIsOn(false);
  // Going forward and back shows that the changes were stored in the first command and not just in
  // the fields, while the second still has its defaults.
  Find<Engine::Button>("Next").Clicked.Raise();
  EXPECT_EQ(Shown(), title(1, "2 of 3") + "|30.0|required|previous|next");
  Editor->PreviousCommand();
  EXPECT_EQ(Shown(), title(0, "1 of 3") + "|1,200.5||next");

  // Five steps from the first of three commands stop at the last one. Deleting that one moves the
  // editor back to the new last command, so "next" disappears.
  for (int32_t i = 0; i < 5; ++i) Editor->NextCommand();
  Editor->DeleteCommand();
  EXPECT_EQ(Shown(), title(1, "2 of 2") + "|30.0|required|previous");
  // One more deletion than there are commands, since deleting from an empty test must do nothing.
  for (int32_t i = 0; i < 3; ++i) Editor->DeleteCommand();
  EXPECT_TRUE(test->Commands.empty());
  // With no command left the timeout is empty, the toggle is off and both buttons are hidden, so
  // only the two bars remain.
  EXPECT_TRUE(Shown().ends_with("||")) << Shown();
}

TEST_F(PanelsTest, TheResultOfARecordingIsShownOnce) {
  const auto test = PandrelTest::Instantiate();
  test->Name = "bank";
  PandrelTestRunner::OnTestSuccess.Raise(*test);
  EXPECT_EQ(Find<Engine::Label>("Message").Text, "Pandrel test \"bank\" completed successfully.");
  EXPECT_EQ(AlphaOf("Feedback"), 1);

  std::string received;
  // The word "error" is appended here to make the flag visible in the comparison and is not part
  // of the message.
  PandrelUserFeedback::OnFeedbackShown.Add(
      [&received](const std::string& message, bool isError) { received = message + (isError ? "error" : ""); });
  PandrelCommand failed;
  PandrelTestRunner::OnTestFailure.Raise(*test, failed);
  EXPECT_EQ(received, "Test \"bank\" failed : \nerror");
  // The failure reaches the listener, and the panel is not visible afterwards, unlike after the
  // success above.
  EXPECT_EQ(AlphaOf("Feedback"), 0);
}

TEST_F(PanelsTest, AFailedTargetBlinksForAWhile) {
  auto& button = Find<Engine::Image>("Strip");
  // The colour differs from the red error colour in each channel, so a change of any of them can
  // be noticed. Blinking must leave the alpha of 0.25 alone.
  const Engine::Color usual{0, 0.5f, 1, 0.25f};
  button.Color = usual;
  Feedback->StartRoutine(Feedback->HighlightTestFailureObject(&button.Owner()));
  App->FramesUntil([&] { return button.Color.R > 0.9f; }, 1000);
  EXPECT_LT(button.Color.B, 0.1f);
  EXPECT_EQ(button.Color.A, 0.25f);
  App->FramesUntil([&] { return Engine::Time::UnscaledNow() > 11; }, 10'000);
  // Compared exactly, since the routine must put back the colour it found and not one that is
  // merely close.
  EXPECT_EQ(button.Color, usual);
}

TEST_F(PanelsTest, AVideoShowsTheTimeOfTheRun) {
  // Makes this frame just long enough for the clock to reach 12.5 seconds. The extra millisecond
  // keeps rounding from ending at 1249 hundredths.
  App->Frame(12.5f - float(Engine::Time::Real()) + 0.001f);
  std::string bits;
  const auto mesh = Find<Engine::Image>("Strip").Mesh();
  ASSERT_EQ(mesh.Quads.size(), 36u * 4);
  // The strip has 36 fields with four corners each, and the first corner gives the colour of its
  // field. Red and green together count as 1, neither as 0.
  for (size_t i = 0; i < 36; ++i) {
    const Engine::Color color = mesh.Quads[i * 4].Color;
    bits += color.R > 0 && color.G > 0 ? '1' : color.R > 0 ? 'r' : color.G > 0 ? 'g' : '0';
  }
  // Four coloured fields come first, then 32 bits with the lowest on the left. The ones at
  // positions 1, 5, 6, 7 and 10 add up to 2 + 32 + 64 + 128 + 1024 = 1250.
  EXPECT_EQ(bits, "grgr01000111001000000000000000000000");  // 1250 hundredths
  // Corner 4 belongs to the second field, so this checks that the fields run from left to right.
  EXPECT_LT(mesh.Quads[0].Position.X, mesh.Quads[4].Position.X);
}

}  // namespace Kestrix::Pandrel
