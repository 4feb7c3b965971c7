// Simulates failures of the service, the disk and the system: messages and counts must be the old or the new ones,
// never a mixture.
#include <filesystem>

#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "sdk/messaging/InAppMessageDebugApi.h"
#include "sdk/messaging/MessagingFileStorage.h"
#include "tests/sdk/messaging/StartedMessages.h"
#include "tests/support/DamagedText.h"
#include "tests/support/FullDisk.h"
#include "tests/support/KilledGame.h"

namespace Kestrix::Messaging {
namespace {

using Page = LoopbackServer::Page;

// Joins the ids without a separator in the order of the cache, so "ab" means a, then b, and ""
// means that nothing is cached.
std::string Ids() {
  std::string ids;
  for (const auto& message : InAppMessagingPackage::InAppMessageDebugApi->GetAllCachedMessages()) ids += message->Id;
  return ids;
}
// One response with 26 messages: the loop stops before 'z', so number 12 gives count, a12, b12 up
// to y12. "count" has the same id in each generation, so its impressions add up while the other
// messages change.
std::string Generation(int32_t number) {  // "a1", "b1", "c1" …: all from the same generation
  std::vector<std::string> messages = {StartedMessages::Message("count", R"("priority": 1)")};
  for (char letter = 'a'; letter < 'z'; ++letter) {
    messages.push_back(StartedMessages::Message(letter + std::to_string(number)));
  }
  return StartedMessages::Document(messages);
}

struct DamagedMessagesTest : StartedMessages {
  std::string FolderOf(const std::string& user = "Ann") const {
    return Server.Folder.Path + "/device/data/Sdk/InAppMessages/" + user;
  }
};

TEST_F(DamagedMessagesTest, AnIncompleteResponseChangesNothing) {
  const std::string first = Document({Message("a")}), second = Document({Message("b")});
  Server.SetMessages(first);
  Server.Serve("/elsewhere", Page{second});  // following the redirection would pass on the player's token
  Start();
  // The documents among these pages are made from the second one, so that accepting any of them
  // would show up as "b".
  const Page damaged[] = {{""},
                          {"null"},
                          {"[]"},
                          {"5"},
                          {second.substr(0, 50)},
                          {second + "}"},
                          {"\xFF\xFE\x00"},
                          {std::string(100'000, '[')},
                          {second, 500},
                          {second, 302, {"Location: /elsewhere"}},
                          {.Body = second, .Then = LoopbackServer::Fault::Closes, .Sent = 20}};
  for (const Page& page : damaged) {
    Server.Serve("/messaging/", page);
    Api().FetchInAppMessages();
    Settle();
    EXPECT_EQ(Ids(), "a") << page.Status << page.Body.substr(0, 60);
  }
  // While the service doesn't respond, known messages are still shown.
  Server.Serve("/messaging/", Page{.Body = second, .Then = LoopbackServer::Fault::Stalls, .Sent = 20});
  // Trigger follows without Settle, so the message is asked for while the stalled request may
  // still be open.
  Api().FetchInAppMessages();
  EXPECT_EQ(Trigger(), "a@home ");
  Server.SetMessages(second);
  Api().FetchInAppMessages();
  App->FramesUntil([] { return Ids() == "b"; });
  EXPECT_EQ(Ids(), "b");
  EXPECT_EQ(Engine::Files::ReadText(FolderOf() + "/InAppMessagesContent"), second);
}

TEST_F(DamagedMessagesTest, AResponseForAnotherPlayerIsIgnored) {
  Server.Serve("/messaging/", [&](const LoopbackServer::Request& request) -> Page {
    bool isForAnn = request.Target.find("/Ann/") != std::string::npos;
    // Bob signs in before Ann's response has arrived.
    if (isForAnn) Engine::RunOnMainThread([] { CorePackage::CoreApi->SetProfileUserId("Bob"); });
    // Without the pause the page could arrive before the main thread has signed Bob in, and the
    // case wouldn't be tested.
    if (isForAnn) std::this_thread::sleep_for(std::chrono::milliseconds(50));
    return isForAnn ? Page{Document({Message("for Ann")})} : Page{"", 503};
  });
  Start();
  Settle();
  EXPECT_EQ(Ids(), "");
  // From here on messages can come only from storage, which shows that Ann's late response was
  // kept for her.
  Server.Remove("/messaging/");
  SignIn("Ann");
  EXPECT_EQ(Ids(), "for Ann");  // Ann's messages are there when she returns
}

TEST_F(DamagedMessagesTest, IdsFromOutsideReachNoOtherFile) {
  const std::string other = Server.Folder.Write("device/data/Sdk/InAppMessages/Bob/InAppMessagesContent", "Bob's");
  // Taken as a relative path, this id would climb two folders and end at Bob's file.
  const std::string id = "../../Bob/InAppMessagesContent";
  Server.SetMessages(Document({Message(id, R"("freqOptions": [{"impressions": 1, "unit": "TOTAL"}])")}));
  Start();
  EXPECT_EQ(Show(), id + "@home ");
  Settle();
  EXPECT_EQ(Engine::Files::ReadText(other), "Bob's");
  // After the restart the cap of one must still hold: the count was stored and found again
  // although its id looks like a path.
  Start();
  EXPECT_EQ(Trigger(), "-@home ");
  SignIn("../Bob");
  EXPECT_EQ(Engine::Files::ReadText(other), "Bob's");
}

TEST_F(DamagedMessagesTest, WithAFullDiskMessagesWorkUntilTheNextStart) {
  Server.SetMessages(Document({Message("a")}));
  Start();
  {
    // Lives to the end of the block, so the new messages and their count can't be saved and have
    // to work from memory.
    FullDisk disk;
    Fetch(Document({Message("b", R"("freqOptions": [{"impressions": 1, "unit": "TOTAL"}])")}));
    EXPECT_EQ(Show() + Show(), "b@home -@home ");
    Settle();
  }
  Server.Remove("/messaging/");
  Start();
  EXPECT_EQ(Ids(), "a");
}

// Damages files and responses in many ways: all data that can be read must be complete, and the next valid response
// must be accepted.
TEST_F(DamagedMessagesTest, AfterAnyDamageTheNextValidResponseIsUsed) {
  const std::string caps = R"("freqOperator": "OR", "freqOptions": [{"impressions": 2, "unit": "DAY", "period": 1},
                                                                    {"impressions": 2, "unit": "TOTAL"}])";
  const std::string good = Document(
      {Message("a", R"("startDate": 5, "endDate": 4000000000, "rules": "1 = 1", "properties": {"x": "y"}, )" + caps),
       Message("b", R"("type": "SYSTEM_DIALOG", "priority": 1)")},
      R"({"id": "home", "name": "n", )" + caps + "}");
  Server.SetMessages(good);
  Start();
  // Records an impression so that there is a count on the disk to damage, too.
  Api().HandleImpression({.Id = "a", .PlacementId = "home", .ScreenType = {}});
  Settle();
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Server.Folder.Path + "/device/data")) {
    if (entry.is_regular_file() && entry.path().string().find("Ann") != std::string::npos)
      files.push_back(entry.path());
  }
  ASSERT_EQ(files.size(), 4u);
  for (int32_t round = 0; round < 40; ++round) {
    std::vector<std::string> contents;
    // Kept to be written back at the end of the round, so that each round damages the same valid
    // state and damage doesn't add up.
    for (const std::string& file : files) contents.push_back(Engine::Files::ReadText(file));
    for (size_t i = 0; i < files.size(); ++i) Engine::Files::Write(files[i], DamagedText(contents[i]));
    const std::string response = DamagedText(good);
    Server.SetMessages(response);
    Start();
    Show();
    for (const auto& message : InAppMessagingPackage::InAppMessageDebugApi->GetAllCachedMessages()) {
      // Reads the details of what survived. There is nothing to compare, but a crash would end the
      // test.
      InAppMessagingPackage::InAppMessageDebugApi->GetInAppMessageDebugInfo(message->Id);
    }
    Settle();
    Fetch(good);
    EXPECT_EQ(Ids(), "ab") << response.substr(0, 500);
    // b is a system dialog and its priority 1 beats a's default of 9999, so the game's own events
    // stay silent: there isn't even a "-" for no message.
    EXPECT_EQ(Trigger(), "");
    for (size_t i = 0; i < files.size(); ++i) Engine::Files::Write(files[i], contents[i]);
  }
}

// ---- Killed at different moments

void Play(const std::string& folder, const std::string& host) {
  AddSdk();
  Engine::Application app({.Assets = folder + "/Assets", .Data = folder + "/device"});
  Engine::WebRequest::Route("https://default.messaging.publisher.test", host + "/messaging");
  InAppMessagingPackage::EnableServerConnection();
  app.Start();
  CorePackage::CoreApi->SetProfileUserId("Ann");
  auto& api = *InAppMessagingPackage::InAppMessageApi;
  // Never returns: the process runs until it is killed. A fetch on each fifth frame and an
  // impression on each frame keep both messages and counts changing.
  for (int32_t frame = 0;; ++frame) {
    if (frame % 5 == 0) api.FetchInAppMessages();
    api.HandleImpression({.Id = "count", .PlacementId = "home", .ScreenType = {}});
    app.Frame();
    usleep(500);
  }
}
// Registered during static initialization, thus before the tests run. GoogleTest owns the
// environment; the variable exists only to make the call.
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new Quib::KilledGame(&Play));

TEST_F(DamagedMessagesTest, AKilledGameKeepsTheOldOrTheNewMessages) {
  std::atomic<int32_t> generation = 0;
  std::atomic<bool> isAnswering;
  Server.Serve("/messaging/", [&](const LoopbackServer::Request&) -> Page {
    // A number is used once, so ids show which response they came from. With 503 the restarted app
    // sees only what was stored.
    return isAnswering ? Page{Generation(++generation)} : Page{"", 503};
  });
  int32_t counted = 0;
  for (int32_t kill = 0; kill < 20 || (counted <= 20 && kill < 200); ++kill) {  // more rounds if the game is slow
    App.reset();
    isAnswering = true;
    // The delay grows by 5'000 microseconds a round, from 0 to 95'000 in the twentieth, so the
    // kills hit different steps.
    Quib::KilledGame::PlayAndKill(Server.Folder.Path, Server, useconds_t(5'000 * kill));
    isAnswering = false;
    Start();
    const std::string ids = Ids();
    if (ids.empty() && counted == 0) continue;  // no message had arrived yet
    std::string whole = "count";
    // For "counta12b12…", index 6 is just after "counta" and b is at 8, so the substring is "12".
    // The expected text is built from that one number; a message from another generation would
    // differ.
    for (char letter = 'a'; letter < 'z'; ++letter) whole += letter + ids.substr(6, ids.find('b') - 6);
    EXPECT_EQ(ids, whole);
    const int32_t now =
        InAppMessagingPackage::InAppMessageDebugApi->GetInAppMessageDebugInfo("count")->FrequencyState.totalImpressions;
    // A kill may lose the latest impressions, but not those already read from the disk after an
    // earlier kill.
    EXPECT_GE(now, counted);
    counted = now;
  }
  EXPECT_GT(counted, 20);
}

}  // namespace
}  // namespace Kestrix::Messaging
