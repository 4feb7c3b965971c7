// The popups with the publisher's messages, and the effect of their buttons.
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Features/InAppMessages/InAppMessageData.h"
#include "tests/support/Layouts.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Kestrix::Messaging::InAppMessage;

struct MessagePopupTest : StartedGame {
  std::shared_ptr<InAppMessageData> Message;

  void Open(const std::string& picture, Engine::ValueMap properties) {
    const auto green = [](float, float) { return Engine::Color{0.2f, 0.8f, 0.4f}; };
    Server.Content().Serve("/message.png", LoopbackServer::Page{Picture(64, 64, +green)});
    Start();
    ASSERT_TRUE(GoHome());
    auto message = std::make_shared<InAppMessage>();
    message->Id = "hello";
    message->TemplateProperties = std::move(properties);
    message->TemplateProperties["title_loc_key"] = std::string("mail_welcome");
    message->TemplateProperties["description_loc_key"] = std::string("mail_welcome_body");
    message->TemplateProperties["button_loc_key"] = std::string("inbox_go");
    message->TemplateProperties["deep_link"] = std::string("fablorn://inbox");
    message->TemplateProperties["background_color_1"] = std::string("#2F7FC0");
    message->TemplateProperties["background_color_2"] = std::string("#7FD0FF");
    if (!picture.empty()) message->TemplateProperties["background_image"] = "https://cdn/" + picture;
    Message = std::make_shared<InAppMessageData>(message);
    Morvent::UIManager::Instance().ChangeState("IN_APP_MESSAGE_POPUP", Message);
  }
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 1500);
  }
};

TEST_F(MessagePopupTest, TheButtonWorksWithAnyPictureOrNone) {
  for (const char* picture : {"message.png", "", "gone.png"}) {
    SCOPED_TRACE(picture);
    Open(picture, {{"deep_link_action", std::string("fablorn://gamemodes/campaign")}});
    ASSERT_TRUE(Until([] { return CanRead("Adventure awaits!") && CanTap("Go"); })) << Texts();
    Wait(1);
    Tap("Go");
    EXPECT_TRUE(Until([] { return !IsHome() && !Shows("IN_APP_MESSAGE_POPUP"); })) << Texts();
    EXPECT_FALSE(Shows("INBOX"));
    EXPECT_EQ(Message->Action.ButtonId + " " + Message->Action.ButtonCategory, "inbox_go deeplink");
  }
}

TEST_F(MessagePopupTest, AFullScreenMessageShowsItsTextIfThePictureIsMissing) {
  Open("gone.png", {{"fullscreen", std::string("true")}});
  EXPECT_TRUE(Until([] { return CanRead("Adventure awaits!") && CanTap("Go"); })) << Texts();
}

TEST_F(MessagePopupTest, AFullScreenMessageCanBeClosed) {
  Open("message.png", {{"fullscreen", std::string("true")}});
  ASSERT_TRUE(Until([] { return CanTap("CloseWhole"); })) << Texts();
  Wait(1);
  EXPECT_FALSE(CanRead("Adventure awaits!"));
  Tap("CloseWhole");
  EXPECT_TRUE(Until([] { return IsHome() && !Shows("IN_APP_MESSAGE_POPUP"); })) << Texts();
  EXPECT_EQ(Message->Action.ButtonId + " " + Message->Action.ButtonCategory, "close dismiss");
}

}  // namespace
}  // namespace Quib
