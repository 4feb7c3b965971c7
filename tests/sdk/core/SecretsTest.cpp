#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/Providers.h"
#include "sdk/identity/IdTokenStorage.h"
#include "sdk/notification/PushProviders.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix {
namespace {

// The player's id may only appear in stored event batches, which need it. They are deleted after they have been sent.
struct SecretsTest : StartedSdk {
  // Returns the files of the device and the log lines that contain the text.
  std::string PlacesOf(const std::string& secret) const {
    std::string places;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Server.Folder.Path + "/device")) {
      bool isFile = entry.is_regular_file();
      if (secret.starts_with("user") && entry.path().extension() == ".batch") continue;
      if (isFile && Engine::Files::ReadText(entry.path()).find(secret) != std::string::npos) {
        places += entry.path().filename().string() + " ";
      }
    }
    return LogText().find(secret) == std::string::npos ? places : places + "log";
  }
};

TEST_F(SecretsTest, SecretsAreNeitherOnTheDiskNorInTheLog) {
  Server.SetCollectorResponse(503);  // tracked events stay on the disk
  Start();
  CorePackage::CoreApi->SetProfileUserId("user-of-the-player");
  Get<DeviceTokenProvider>().DeviceTokenChanged("token-of-the-device");
  Get<Notification::PushTokenProvider>().ReportPushToken("token-for-messages");
  Identity::IdTokenStorage::SetIdToken("token-of-the-login");
  App->Frames(20);
  App.reset();
  for (const char* secret : {"token-of-the-device", "token-for-messages", "token-of-the-login", "test-key",
                             "secret-resolver-token", "user-of-the-player"}) {
    EXPECT_EQ(PlacesOf(secret), "") << secret;
  }

  Server.SetCollectorResponse(200);
  Start();
  EXPECT_EQ(CorePackage::CoreApi->UserId(), "user-of-the-player");
  EXPECT_TRUE(App->FramesUntil([this] { return !Server.Events("sys.push_token_received").empty(); }));
  EXPECT_EQ(Server.Events("sys.push_token_received")[0].Parameters.at("push_token"), Engine::Any("token-for-messages"));
}

}  // namespace
}  // namespace Kestrix
