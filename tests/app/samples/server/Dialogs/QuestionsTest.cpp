// Questions and messages that any part of the game can show.
#include "engine/assets/Resources.h"
#include "engine/assets/Scenes.h"
#include "engine/render/Texture.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Dialogs/ActionDialogViewModel.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

using enum EActionDialogueType;
using SendRequest = ActionDialogHelper;

const std::string _longText =
    "Your alliance has not finished its war yet. If you leave now, your defenders go with you, your place in the "
    "ranking is lost, and whatever the others win until Sunday evening is shared among those who have stayed. You "
    "can't come back before the next war begins.";
const std::string _longTitle = "Leave the alliance while it is at war?";
const std::string _longYes = "Yes, leave them to their fate", _longNo = "No, I stay until it is over";

struct QuestionsTest : ServiceCallGame {
  std::string Received() {
    App->Frames(2);
    return std::exchange(CallbackLog, "");
  }
};

TEST_F(QuestionsTest, EachLayoutShowsItsQuestion) {
  const auto energy = Engine::Resources::Load<Engine::Sprite>("Icons/Characters/under_dev");
  struct Row {
    Engine::Callback<void(const std::string& title, const std::string& text, const std::string& yes,
                          const std::string& no)>
        Show;
    std::string Cost;
    bool CanRefuse = true;
  };
  const Row rows[] = {
      {[&](auto& title, auto& text, auto& yes, auto& no) {
         SendRequest::ShowDialog(MakeCallback("yes"), ConfirmOrCancel, title, text, yes, no, false, MakeCallback("no"),
                                 1);
       },
       ""},
      {[&](auto& title, auto& text, auto& yes, auto&) {
         SendRequest::ShowDialog(MakeCallback("yes"), Confirm, title, text, yes, "", false, MakeCallback("no"), 1);
       },
       "", false},
      {[&](auto&, auto& text, auto&, auto&) {
         SendRequest::ShowGemDialog(MakeCallback("yes"), GemConfirm, text, "12500", true, MakeCallback("no"), 1);
       },
       "12500"},
      {[&](auto& title, auto& text, auto&, auto&) {
         SendRequest::ShowMaterialDialog(MakeCallback("yes"), title, text, "wood", "7", true, 1);
       },
       "7"},
      {[&](auto& title, auto& text, auto& yes, auto& no) {
         SendRequest::ShowGenericWithAmountDialogue(MakeCallback("yes"), energy, "30", title, text, yes, no, true,
                                                    MakeCallback("no"), 1);
       },
       "30"},
      {[&](auto& title, auto& text, auto& yes, auto& no) {
         SendRequest::ShowToggleDialog(MakeCallback("switched "), MakeCallback("yes"), ConfirmOrCancel, title, text,
                                       yes, no, true, false, 1);
       },
       "Don't ask again"},
  };
  for (const Row& row : rows) {
    for (const bool isLong : {false, true}) {
      row.Show(isLong ? _longTitle : "Go?", isLong ? _longText : "Now?", isLong ? _longYes : "", isLong ? _longNo : "");
      Wait();
      EXPECT_TRUE(CanRead(isLong ? _longText : "Now?"));
      EXPECT_TRUE(row.Cost.empty() || CanRead(row.Cost)) << Texts();
      if (row.Cost == "Don't ask again") Tap("Switch");
      CanRead("No") ? Tap("Yes", "No") : Tap("Yes");  // the title may contain "Yes": the button is the one beside "No"
      EXPECT_EQ(Received(), row.Cost == "Don't ask again" ? "switched yes" : "yes");
      EXPECT_TRUE(IsHome());
    }
    row.Show("Go?", "Now?", "", "");
    Wait();
    PressBackKey();
    EXPECT_EQ(IsHome(), row.CanRefuse) << row.Cost;
    Morvent::UIManager::Instance().DisableLayer(1);
    Received();
  }
}

TEST_F(QuestionsTest, AQuestionAboutAPriceShowsTheItem) {
  for (const char* item : {"gold", "wood", "iron"}) {  // the catalogue has no picture for iron
    SendRequest::ShowMaterialDialog({}, "Go?", "Now?", item, "7", true, 1);
    Wait(1);
    const auto dialogs = Engine::Scenes::FindAll<ActionDialogViewModel>();
    EXPECT_TRUE(std::ranges::any_of(dialogs, [](const auto* dialog) { return bool(dialog->GenericSprite.Value()); }))
        << item;
    PressBackKey();
    Wait();
  }
}

TEST_F(QuestionsTest, AQuestionClosesBeforeItsCallbackRuns) {
  SendRequest::ShowDialog(
      [&] { SendRequest::ShowDialog(MakeCallback("second"), Confirm, "Second", "Second?", "", "", false, {}, 1); },
      ConfirmOrCancel, "First", "First?", "", "", false, MakeCallback("no"), 1);
  SendRequest::ShowDialog(MakeCallback("above"), Confirm, "Above", "Above?", "", "", false, {}, 2);
  Wait();
  EXPECT_FALSE(CanRead("First?"));
  Tap("Yes");
  EXPECT_EQ(Received(), "above");
  Wait();
  Tap("Yes", "No");
  Wait();
  EXPECT_TRUE(CanRead("Second?"));
  Tap("Yes");
  EXPECT_EQ(Received(), "second");
  EXPECT_TRUE(IsHome());
}

TEST_F(QuestionsTest, OnlyQuestionsAboutTheMissionCloseWithIt) {
  for (const bool isAboutMission : {false, true}) {
    SendRequest::Show({.DialogueMessageLocKey = "Now?",
                       .CancelCallback = MakeCallback("no"),
                       .UILayer = 1,
                       .IsAboutIdleMission = isAboutMission});
    Wait();
    Morvent::MessageRouter::RaiseMessage(IdleMissionChangedMessage{});
    Wait();
    EXPECT_EQ(CanRead("Now?"), !isAboutMission);
  }
  EXPECT_EQ(Received(), "no");
}

TEST_F(QuestionsTest, StackedMessagesAreAnsweredIndependently) {
  for (int32_t layer = 1; layer <= 4; ++layer) {
    const std::string number = std::to_string(layer);
    UIManagerUtils::MessageBox({.Title = layer == 4 ? _longTitle : "Hi",
                                .Message = layer == 4 ? _longText : "Message " + number,
                                .OkButtonText = layer == 4 ? _longYes : "",
                                .OnOkButtonClick = [this, number] { CallbackLog += number; },
                                .OnCloseButtonClick = MakeCallback("closed "),
                                .HasCloseButton = layer >= 3,
                                .HasCancelButton = layer == 4},
                               layer);
    Wait();
  }
  Tap("Cancel");
  EXPECT_EQ(Received(), "closed ");
  Wait();
  EXPECT_TRUE(CanRead("Message 3"));
  PressBackKey();  // has the same effect as a tap on the cross
  EXPECT_EQ(Received(), "closed ");
  Wait();
  PressBackKey();
  EXPECT_EQ(Received(), "2");
  UIManagerUtils::MessageBox({.Title = "Hi", .Message = "Newer", .OnOkButtonClick = MakeCallback("newer")});
  Wait();
  EXPECT_FALSE(CanRead("Message 1"));
  Tap("OK");
  EXPECT_EQ(Received(), "newer");
  EXPECT_TRUE(IsHome());
}

}  // namespace
}  // namespace Quib
