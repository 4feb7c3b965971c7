// Tests that a player's actions are recorded, stored in a file and played again.
#include <gtest/gtest.h>

#include <filesystem>
#include <optional>

#include "engine/Application.h"
#include "engine/device/Bridge.h"
#include "engine/files/Files.h"
#include "engine/ui/Graphic.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/PandrelInput.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/TargetTags.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Pandrel {

using Is = PandrelCommandType;
using Engine::Input;
using Engine::Vector2;

// Records the events that it receives.
struct EventRecorder : Engine::Component, Engine::IClickHandler, Engine::IDragHandler, Engine::IEndDragHandler {
  // Shared by all recorders, so that the events of different objects appear in the order in which
  // they happened. It outlives a test and is therefore cleared in SetUp.
  static inline std::string Events;
  // Writes the name of the row, because the two "Claim" buttons have the same name themselves.
  void HandleClick(Engine::PointerEvent&) override { Events += Owner().Parent()->Name + " "; }
  void HandleDrag(Engine::PointerEvent&) override {}
  void HandleEndDrag(Engine::PointerEvent& event) override {
    // Compares the end with the point of the press, so the route between them does not matter.
    Events += event.Position.X > event.PressPosition.X ? "right " : "left ";
  }
  DESCRIBED(EventRecorder)
};
DESCRIBE(EventRecorder, Engine::Component);

// Sets up a screen with four rows and lets a test record taps on it, store the recording in a
// temporary folder and play it. Played commands reach the same EventRecorder components as real
// taps, so comparing the events shows whether a replay did the same as the player. Tests that need
// no recording write the stored commands themselves.
struct RecordingTest : testing::Test {
  TestFolder Folder;
  std::optional<Engine::Application> App;
  // Directs recordings to the temporary folder and remembers the previous one, which the
  // destructor puts back because the setting is static. Folder has to be declared before this
  // member, as its path is used here.
  std::string OldFolder = std::exchange(PandrelTest::Folder, Folder.Path);

  void SetUp() override {
    // The text starts with a comma, so a row can only follow another child, here "Ground". Heights
    // count from the middle of the screen at (640, 360), which puts "Second" with its 50 at y =
    // 410.
    const auto row = [](const std::string& name, int32_t y, const std::string& part) {
      return R"(, { "name": ")" + name + R"(", "UiRect": { "AnchoredPosition": [0, )" + std::to_string(y) +
             R"(] }, "children": [ )" + part + " ] }";
    };
    // Used in two rows, so its text alone is ambiguous and a command needs an index to reach the
    // second button.
    const char* claim =
        R"({ "name": "Claim", "EventRecorder": {}, "Image": {}, "children": [ { "name": "Text", "Label": { "Text": "Claim" } } ] })";
    // Has no label, so commands find it by the name of its object.
    const char* picture = R"({ "name": "Close", "EventRecorder": {}, "Image": {} })";
    const char* field = R"({ "name": "Field", "Image": {}, "TextInput": { "Caption": "#Typed" }, "children": [
      { "name": "Typed", "Label": { "Text": "Your name" } } ] })";
    Folder.Write("screen.scene", R"({ "type": "Scene", "objects": [ { "name": "Events", "EventSystem": {} },
      { "name": "Screen", "Canvas": {}, "children": [ { "name": "Ground" })" +
                                     row("First", 200, claim) + row("Second", 50, claim) + row("Top", -100, picture) +
                                     row("Form", -250, field) + "] } ] }");
    Folder.Write("BuiltIn/Glimmet Settings.asset", R"({ "type": "PandrelSettings" })");
    EventRecorder::Events = "";
    App.emplace(Engine::ApplicationSettings{.Assets = Folder.Path, .FirstScene = "screen"});
    App->Start();
    App->Frame();
  }
  ~RecordingTest() override { PandrelTest::Folder = OldFolder; }

  // Press and release happen without a frame between them, which makes this a short tap and never
  // a hold. The two frames afterwards let the screen and a recorder react.
  void Tap(Vector2 position, int32_t finger = 0) {
    Input::Press(position, finger);
    Input::Release(finger);
    App->Frames(2);
  }
  static PandrelTestRunner& Runner() {
    return PandrelRoutineRunner::ActiveRunner().Owner().Require<PandrelTestRunner>();
  }
  // Loads the recording from its file, so saving and loading are tested along with the replay.
  // Earlier events are cleared first, and the result contains only those of this replay.
  std::string Play(const std::string& name) {
    EventRecorder::Events = "";
    Runner().Play(PandrelTest::Load(name));
    App->FramesUntil([] { return !Runner().IsPlaying(); }, 10'000);
    return EventRecorder::Events;
  }
  // The commands are the inside of a JSON array, so several can be passed with commas between
  // them.
  void Write(const char* name, const std::string& commands) {
    Folder.Write(std::string(name) + ".asset",
                 R"({ "type": "PandrelTest", "_serializedCommands": [)" + commands + "] }");
  }
};

TEST_F(RecordingTest, RecordedTapsAreReplayed) {
  const auto test = PandrelTest::Instantiate();
  auto& recorder = PandrelRecorder::Record(test);
  App->Frame();
  Tap({640, 410});  // the second of two equal buttons
  Tap({640, 260});
  // A drag on the first row, with a frame after each step so that the movement is noticed. It
  // reports "right" but no click on "First".
  Input::Press({620, 560});
  App->Frame();
  Input::Move({700, 560});
  App->Frame();
  Input::Release();
  App->Frame();
  Tap({640, 110});
  Engine::Scenes::FindAll<Engine::TextInput>().at(0)->Type("Robin");
  Input::PressKey("escape");
  App->Frame();
  Tap({100, 100});  // on the scenery
  // Destroying the recorder ends the recording. This comes before saving, so that nothing is added
  // later.
  Engine::DestroyNow(&recorder);
  test->Save("day");
  // A copy, because Play clears the shared events.
  const std::string reported = EventRecorder::Events;
  EXPECT_EQ(reported, "Second Top right ");

  // Puts the field and its caption back as they were before the recording. "Robin" can then only
  // come from the replay.
  Engine::Scenes::FindAll<Engine::TextInput>().at(0)->SetText("");
  Engine::Scenes::FindAll<Engine::TextInput>().at(0)->Caption->Text = "Your name";
  EXPECT_EQ(Play("day"), reported) << Engine::Files::ReadText(Folder.Path + "/day.asset");
  EXPECT_FALSE(Runner().HasFailed()) << Runner().Controller.ProgressMessage;
  EXPECT_EQ(Engine::Scenes::FindAll<Engine::TextInput>().at(0)->Text(), "Robin");
  std::string kinds;
  for (const auto& command : PandrelTest::Load("day")->Commands) kinds += Engine::EnumName(command->CommandType) + " ";
  // Tapping the field and typing into it become a single command. The tap on the scenery has no
  // text to refer to and is stored as a plain ClickElement.
  EXPECT_EQ(kinds,
            "ClickTextElement ClickTextElement BeginDrag DragToPosition PopulateInputField PressBackButtonCommand "
            "ClickElement ");
}

// A button that appears late and ignores the first taps, like the one at the end of a battle.
struct Late : Engine::Component, Engine::IClickHandler {
  // Taken when the component is created, so each instance measures its own age.
  const double Begin = Engine::Time::UnscaledNow();
  int32_t Taps = 0;
  double Age() const { return Engine::Time::UnscaledNow() - Begin; }
  // Applies the rule at once, so the picture is not visible for a moment before the first frame.
  void HandleCreation() override { HandleFrame(); }
  void HandleFrame() override { Owner().Require<Engine::Image>().SetEnabled(Age() > 40); }
  // Adds 1 only after 43 seconds. Between 40 and 43 seconds the button is visible but a tap has no
  // effect, so a replay that taps as soon as it appears would fail the test.
  void HandleClick(Engine::PointerEvent&) override { Taps += Age() > 43; }
  DESCRIBED(Late)
};
DESCRIBE(Late, Engine::Component);

TEST_F(RecordingTest, AReplayWaitsAsLongAsThePlayerHasWaited) {
  const auto place = Engine::Scenes::FindObject("Close");
  const auto test = PandrelTest::Instantiate();
  auto& recorder = PandrelRecorder::Record(test);
  auto& first = place->Add<Late>();
  // The player taps after 45 seconds, which is late enough to count.
  App->FramesUntil([&] { return first.Age() > 45; }, 10'000);
  Tap({640, 260});
  EXPECT_EQ(first.Taps, 1);
  Engine::DestroyNow(&recorder);
  test->Save("battle");

  Engine::DestroyNow(&first);
  // A new instance starts again at age 0, so the replay has to wait through the whole delay
  // itself, although the button takes longer to appear than the usual timeout of 30 seconds.
  auto& second = place->Add<Late>();
  Play("battle");
  EXPECT_EQ(second.Taps, 1) << Engine::Files::ReadText(Folder.Path + "/battle.asset");
}

// Slides in, at first quickly, and never comes to a complete rest.
struct Sliding : Engine::Component {
  float Left = 1000;
  void HandleFrame() override {
    // The distance shrinks by a tenth per frame. It starts beyond the right edge of the screen and
    // is below 10 after 44 frames.
    Left *= 0.9f;
    // The position jumps by 10 between even and odd frames for ever, so a replay that waited for
    // two equal positions would never tap.
    Owner().Require<Engine::UiRect>().AnchoredPosition.X = Left + (Engine::Time::Frame() % 2 == 0 ? 5.0f : -5.0f);
  }
  DESCRIBED(Sliding)
};
DESCRIBE(Sliding, Engine::Component);

TEST_F(RecordingTest, AMovingTargetIsTappedOnceItCanBeReached) {
  // Moves the whole row, and the button inside it moves along.
  Engine::Scenes::FindObject("Top")->Add<Sliding>();
  Write("sliding", R"({ "_commandType": "ClickTextElement", "_targetText": "Close" })");
  EXPECT_EQ(Play("sliding"), "Top ");
}

TEST_F(RecordingTest, AReplayWaitsAWhileForADisabledButton) {
  auto& button = Engine::Scenes::FindObject("Close")->Add<Engine::Button>();
  int32_t taps = 0;
  button.Clicked.Add([&taps] { ++taps; });
  button.Interactable = false;
  const auto test = PandrelTest::Instantiate();
  auto& recorder = PandrelRecorder::Record(test);
  App->Frame();
  Tap({640, 260});
  // A tap that the button does not accept has no effect in the game, so it is not recorded either.
  EXPECT_TRUE(test->Commands.empty());
  Engine::DestroyNow(&recorder);

  Write("close", R"({ "_commandType": "ClickTextElement", "_targetText": "Close" })");
  // Started without Play, which would run to the end and leave no chance to enable the button in
  // the meantime.
  Runner().Play(PandrelTest::Load("close"));
  App->Frames(100);
  button.Interactable = true;
  App->FramesUntil([] { return !Runner().IsPlaying(); });
  EXPECT_EQ(taps, 1);

  // Now the button stays disabled throughout. The replay must stop waiting at some point, and this
  // does not count as a failure.
  button.Interactable = false;
  Play("close");
  EXPECT_FALSE(Runner().HasFailed());
}

TEST_F(RecordingTest, PanelsOfTheToolAreIgnored) {
  // The mark is on the row and also applies to the button inside it.
  Engine::Scenes::FindObject("First")->Add<PandrelIgnore>();
  const auto test = PandrelTest::Instantiate();
  auto& recorder = PandrelRecorder::Record(test);
  App->Frame();
  Tap({640, 560});
  // The game itself still receives the tap, and only the recorder leaves it out.
  EXPECT_EQ(EventRecorder::Events, "First ");
  EXPECT_TRUE(test->Commands.empty());
  Engine::DestroyNow(&recorder);
  Write("claim", R"({ "_commandType": "ClickTextElement", "_targetText": "Claim" })");
  // Without an index the first match is tapped, which would be "First". Since that row is ignored,
  // the search goes on to "Second".
  EXPECT_EQ(Play("claim"), "Second ");
}

TEST_F(RecordingTest, AHoldIsNotRecordedAsATap) {
  const auto test = PandrelTest::Instantiate();
  auto& recorder = PandrelRecorder::Record(test);
  App->Frame();
  Input::Press({640, 410});
  // The finger stays down over many frames, unlike in Tap, which makes this a hold.
  App->Frames(50);
  Input::Release();
  App->Frames(2);
  Engine::DestroyNow(&recorder);
  test->Save("hold");
  ASSERT_EQ(PandrelTest::Load("hold")->Commands.size(), 3u);  // with the pause before

  Runner().Play(PandrelTest::Load("hold"));
  double held = 0;
  // The comma expression first adds the length of each frame in which the finger is down and then
  // returns whether the replay has ended.
  App->FramesUntil([&] { return held += Input::IsHeld() ? Engine::Time::UnscaledDelta() : 0, !Runner().IsPlaying(); });
  EXPECT_GT(held, 1);
  // One click comes from the recording and one from the replay, because the events are not cleared
  // in between.
  EXPECT_EQ(EventRecorder::Events, "Second Second ");
}

TEST_F(RecordingTest, ARecordingKeepsItsSettings) {
  Folder.Write("thrice.asset", R"({ "type": "PandrelTest", "_testRepeatCount": 3, "_sceneName": "screen",
    "_serializedCommands": [ { "_commandType": "ClickTextElement", "_targetText": "Claim" } ] })");
  // Loads and saves the file once before playing it, so a repeat count lost on the way would leave
  // fewer than three taps.
  PandrelTest::Load("thrice")->Save("thrice");
  EXPECT_EQ(Play("thrice"), "First First First ") << Engine::Files::ReadText(Folder.Path + "/thrice.asset");
}

TEST_F(RecordingTest, ScreenshotsAreSavedInTheFolderOfTheRecording) {
  Write("look", R"({ "_commandType": "TakeScreenShot", "_commandData": "home" })");
  std::string path;
  // Takes the place of the device function and only notes the path, so no picture is written.
  Engine::Bridge::SetResponder("Screen.Save", [&path](const Engine::BridgeCall& call) {
    path = call.Arguments[0].ToText();
    return Engine::Any();
  });
  PandrelTestRunner::PictureFolder = Folder.Path + "/pictures/look";
  Play("look");
  EXPECT_EQ(path, Folder.Path + "/pictures/look/home.png");
  // The folder did not exist before, so the replay has to create it even though no picture
  // arrives.
  EXPECT_TRUE(std::filesystem::is_directory(Folder.Path + "/pictures/look"));
}

TEST_F(RecordingTest, AFailureIsReportedWithItsPosition) {
  Write("inner", R"({ "_commandType": "ClickTextElement", "_targetText": "Claim" },
                    { "_commandType": "ClickTextElement", "_targetText": "Gone", "_timeout": 2 })");
  Write("outer", R"({ "_commandType": "Wait", "_timeout": 1 },
                    { "_commandType": "ExecuteTest", "_testNameToExecute": "inner" },
                    { "_commandType": "ClickTextElement", "_targetText": "Close" })");
  // The inner recording taps "First" and then fails at "Gone". The outer one stops there too and
  // never reaches "Close".
  EXPECT_EQ(Play("outer"), "First ");
  EXPECT_TRUE(Runner().HasFailed());
  // Positions count from 0 and are given for each level, the outer one first. Both are #1 here
  // because a command precedes the failing one in each recording.
  EXPECT_EQ(Runner().Controller.ProgressMessage,
            "At command #1 : Execute Test inner \nAt command #1 : Click Labeled Object Text \"Gone\": Timeout "
            "after 2 s.");
  Write("itself", R"({ "_commandType": "ExecuteTest", "_testNameToExecute": "itself" })");
  // A recording that runs itself would never end, so it is refused with an exception.
  EXPECT_THROW(Play("itself"), Engine::ArgumentError);
}

TEST_F(RecordingTest, SomeFailuresDoNotEndTheReplay) {
  struct Row {
    const char* Response;
    const char* Received;
    bool HasFailed;
  };
  // An optional command is passed over and both taps follow. Skipping one command leaves out the
  // first tap, and immediate success ends the replay without any. The last row only repeats the
  // timeout, so it shows the failure without a reaction.
  for (const Row& row : {Row{"\"_isRequired\": false", "First Second ", false},
                         Row{"\"_numberOfCommandsToSkipOnFailure\": 1", "Second ", false},
                         Row{"\"_succeedImmediatelyOnFailure\": true", "", false}, Row{"\"_timeout\": 1", "", true}}) {
    // The type is given as a number here, as stored commands may use either a number or a name.
    // The response comes after a comma and therefore must not be empty.
    Write("row", R"({ "_commandType": 4, "_targetText": "Gone", "_timeout": 1, )" + std::string(row.Response) +
                     R"( }, { "_commandType": "ClickTextElement", "_targetText": "Claim" },
                         { "_commandType": "ClickTextElement", "_targetText": "Claim", "_targetIndex": 2 })");
    EXPECT_EQ(Play("row"), row.Received) << row.Response;
    EXPECT_EQ(Runner().HasFailed(), row.HasFailed) << row.Response;
  }
}

TEST_F(RecordingTest, AReactionToAFailureAffectsOnlyItsOwnRecording) {
  struct Row {
    const char *Inner, *Outer, *Received;
    bool HasFailed;
  };
  // The first two reactions end only the inner recording, so even a skip of 9 does not reach the
  // commands of the outer one. In the next two the inner one fails and the outer command decides,
  // by going on or by skipping "Second". Without any reaction the failure ends both.
  for (const Row& row : {Row{"\"_succeedImmediatelyOnFailure\": true", "", "Second Top ", false},
                         Row{"\"_numberOfCommandsToSkipOnFailure\": 9", "", "Second Top ", false},
                         Row{"\"_timeout\": 1", ", \"_isRequired\": false", "Second Top ", false},
                         Row{"\"_timeout\": 1", ", \"_numberOfCommandsToSkipOnFailure\": 1", "Top ", false},
                         Row{"\"_timeout\": 1", "", "", true}}) {
    // "First" would appear in the events if the inner recording went on after its failure, and no
    // row expects it.
    Write("inner", R"({ "_commandType": "ClickTextElement", "_targetText": "Gone", "_timeout": 1, )" +
                       std::string(row.Inner) +
                       R"( }, { "_commandType": "ClickTextElement", "_targetText": "Claim" })");
    // The outer text is placed directly after a value, so it brings its own comma and may be
    // empty.
    Write("outer", R"({ "_commandType": "ExecuteTest", "_testNameToExecute": "inner")" + std::string(row.Outer) +
                       R"( }, { "_commandType": "ClickTextElement", "_targetText": "Claim", "_targetIndex": 2 },
                         { "_commandType": "ClickTextElement", "_targetText": "Close" })");
    EXPECT_EQ(Play("outer"), row.Received) << row.Inner << row.Outer;
    EXPECT_EQ(Runner().HasFailed(), row.HasFailed) << row.Inner << row.Outer;
  }
}

TEST_F(RecordingTest, AStoppedReplayFailsAndReleasesTheFinger) {
  // The long wait after the start of the drag keeps the finger down, so the stop arrives in the
  // middle of it.
  Write("drag",
        R"({ "_commandType": "BeginDrag", "_targetText": "Close" }, { "_commandType": "Wait", "_timeout": 5 })");
  std::string reported;
  PandrelTestRunner::OnTestSuccess.Add([&reported](PandrelTest&) { reported = "success"; });
  Runner().Play(PandrelTest::Load("drag"));
  App->FramesUntil([] { return Input::IsHeld(); });
  GlimmetTestContext::IsAbortRunRequested = true;
  App->FramesUntil([] { return !Runner().IsPlaying(); });
  // Gives the input two more frames to handle the release before it is checked.
  App->Frames(2);
  EXPECT_EQ(reported, "");
  EXPECT_TRUE(Runner().HasFailed());
  EXPECT_FALSE(Input::IsHeld());
}

TEST_F(RecordingTest, OtherInputIsIgnoredDuringAReplay) {
  // While this module is active, a tap with the usual finger 0 has no effect, and the finger of
  // the replay still gets through.
  GlimmetTestContext::InitializeContext({std::make_shared<GlimmetInputEnvironmentModule>()});
  App->Frame();
  Tap({640, 410});
  EXPECT_EQ(EventRecorder::Events, "");
  Tap({640, 410}, PandrelRunnerInputModule::Finger);
  EXPECT_EQ(EventRecorder::Events, "Second ");
  // Ends the context, after which ordinary taps work again. The second event below comes from such
  // a tap.
  GlimmetTestContext::Abrogate();
  App->Frame();
  Tap({640, 410});
  EXPECT_EQ(EventRecorder::Events, "Second Second ");
}

}  // namespace Kestrix::Pandrel
