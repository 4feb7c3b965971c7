// Tests the names of recorded commands, and how they are stored.
#include "sdk/qa/PandrelCommand.h"

#include <gtest/gtest.h>

#include "engine/Application.h"

namespace Kestrix::Pandrel {

using Is = PandrelCommandType;

// Works on commands directly, without a scene or a running replay. Commands come from
// CreateCommand by their type, or from Instantiate, which turns a plain stored record back into an
// object of the right class. Names are derived from the fields that are set at the time of the
// call. The application is held only so that the engine exists during each test.
struct PandrelCommandTest : testing::Test {
  Engine::Application App;
};

TEST_F(PandrelCommandTest, CommandsAndTheirTargetsHaveReadableNames) {
  struct Row {
    Is Type;
    // A plain function pointer, so the lambdas in the table must not capture anything.
    void (*Fill)(PandrelCommand&);
    const char *Name, *Target;
  };
  const auto text = [](PandrelCommand& c) { c.TargetText = "Play", c.TargetIndex = 2; };
  // The same text and index are worded differently for different types. An automation id is not
  // shown itself, and of "Open;a;b" only the part before the first semicolon is the method name.
  // Types without a description give empty strings.
  const Row rows[] = {
      {Is::ClickTextElement, text, "Click Labeled Object", "Text \"Play\" index 2"},
      {Is::ClickElement, text, "Click", "Element labeled \"Play\" at collection index 2"},
      {Is::ClickElement, [](PandrelCommand& c) { c.TargetAutomationId = "7"; }, "Click", "Automation Tagged"},
      {Is::ClickElement, [](PandrelCommand& c) { c.TargetNamedTag = "Buy", c.OriginalTargetName = "Button"; }, "Click",
       "Named Tag \"Buy\" (Button)"},
      {Is::CheatCommand, [](PandrelCommand& c) { c.CommandData = "give {gold}"; }, "Cheat \"give {gold}\"", ""},
      {Is::CustomMethodCommand, [](PandrelCommand& c) { c.CommandData = "Open;a;b"; }, "Invoke Open", ""},
      {Is::SingleTapNativeCommand, [](PandrelCommand& c) { c.CommandData = "1;2"; }, "Single Tap Native: \" \"1;2\"",
       ""},
      {Is::ClickWidget, [](PandrelCommand&) {}, "", ""},
      {Is(99), [](PandrelCommand&) {}, "", ""},
  };
  for (const Row& row : rows) {
    // Even for the last row the result must not be null, because it is dereferenced at once.
    const auto command = PandrelCommand::CreateCommand(row.Type);
    row.Fill(*command);
    EXPECT_EQ(command->CommandName(), row.Name);
    EXPECT_EQ(command->TargetDisplayName(), row.Target);
  }
}

TEST_F(PandrelCommandTest, ACommandIsRestoredFromItsRecord) {
  const auto cheat = PandrelCommand::CreateCommand(Is::CheatCommand);
  cheat->CommandData = "level 3";
  // Gives the command a parent, so that the check below can show that the record does not keep it.
  cheat->Parent = cheat->Instantiate();
  // Timeouts are kept in tenths. 2.25 lies exactly between two of them, and 22.5 tenths go to the
  // even 22, hence 2.2.
  cheat->SetTimeout(2.25f);
  // The record is a plain base object, so it has no name of its own. Its type and data are enough
  // for Instantiate to build the specific command again.
  const PandrelCommand record = cheat->ToSerializableBase();
  EXPECT_EQ(record.CommandName(), "");
  EXPECT_EQ(record.Parent, nullptr);
  EXPECT_EQ(record.Instantiate()->CommandName(), "Cheat \"level 3\"");
  EXPECT_FLOAT_EQ(record.Timeout(), 2.2f);

  PandrelCommand::RegisterCustomCommandCreator(Is::CheatCommand, [] { return PandrelCommand::Pointer(); });
  EXPECT_EQ(record.Instantiate()->CommandName(), "Cheat \"level 3\"");  // the creator function has returned nothing
  // A later registration for the same type replaces the earlier one. The object that the creator
  // returns decides the name, even if the record has another type.
  PandrelCommand::RegisterCustomCommandCreator(Is::CheatCommand,
                                               [] { return PandrelCommand::CreateCommand(Is::Wait); });
  EXPECT_EQ(record.Instantiate()->CommandName(), "Wait");

  // Its name contains CommandData, which shows that Instantiate copies the fields of the record
  // into the object made by the creator.
  struct OwnCommand : PandrelCommand {
    std::string CommandName() const override { return "Own " + CommandData; }
  };
  PandrelCommand::RegisterCustomCommandCreator(Is::CheatCommand, [] { return std::make_shared<OwnCommand>(); });
  EXPECT_EQ(record.Instantiate()->CommandName(), "Own level 3");
}

// The two reactions exclude each other. Choosing to succeed resets the 3 commands to 0, and a
// later 0 leaves that choice alone since it asks for no skipping. A number other than 0, here -1,
// clears it again.
TEST_F(PandrelCommandTest, OnlyOneReactionToAFailureCanBeSet) {
  PandrelCommand command;
  command.SetNumberOfCommandsToSkipOnFailure(3);
  command.SetSucceedImmediatelyOnFailure(true);
  EXPECT_EQ(command.NumberOfCommandsToSkipOnFailure(), 0);
  command.SetNumberOfCommandsToSkipOnFailure(0);
  EXPECT_TRUE(command.SucceedImmediatelyOnFailure());
  command.SetNumberOfCommandsToSkipOnFailure(-1);
  EXPECT_FALSE(command.SucceedImmediatelyOnFailure());
}

// The handler appends each reported name without a separator, so a repeated status would show up
// as a repeated word. The result of a native command takes the same path, and its second failure
// changes nothing.
TEST_F(PandrelCommandTest, EachStatusChangeIsReportedOnce) {
  PandrelCommand command;
  std::string reported;
  command.OnStatusChanged.Add(
      [&reported](PandrelCommand&, PandrelCommandStatus status) { reported += Engine::EnumName(status); });
  command.SetStatus(PandrelCommandStatus::Running);
  command.SetStatus(PandrelCommandStatus::Running);
  command.HandleNativeCommandResult(false);
  command.HandleNativeCommandResult(false);
  EXPECT_EQ(reported, "RunningFailure");
}

}  // namespace Kestrix::Pandrel
