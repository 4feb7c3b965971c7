/*
 * Runs the whole SDK against a local server and checks when the dynamic configuration is
 * requested, stored and replaced. Two packages take part in each start: one installs an API that
 * does nothing, and a later one installs the real service and registers the types Rules and Ads.
 * The tests then move a simulated clock, return to the game or restart, and compare the requests
 * that reached the server with the values that the API gives. Settle has to run before such a
 * comparison, since responses arrive in the background.
 */
#include "engine/core/DateTime.h"
#include "engine/files/Files.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/MountPoint.h"
#include "sdk/core/Packages.h"
#include "sdk/remoteconfig/ConfigType.h"
#include "sdk/remoteconfig/DynamicRemoteConfigService.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"
#include "tests/support/DamagedText.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::RemoteConfig {
namespace {

// Reads the pointer at each call, because the packages below exchange the API during a start.
IDynamicRemoteConfigApi& Api() { return *RemoteConfigPackage::DynamicRemoteConfigApi; }

// Replaces the API while the other modules start, since the config types that they register would be downloaded, too.
struct SilentConfigApi : Engine::Object, IDynamicRemoteConfigApi {
  void RegisterConfigType(const std::string&, int32_t) override {}
  void Fetch() override {}
  Engine::Event<>& OnFetchCompleted() override { return _onFetchCompleted; }
  bool ExistsConfigType(const std::string&) const override { return false; }
  ConfigType GetConfigType(const std::string& configType) const override { return ConfigType(configType); }

 private:
  Engine::Event<> _onFetchCompleted;
};
struct OtherModules {
  static void Init() {
    RemoteConfigPackage::DynamicRemoteConfigApi = KestrixServiceFactory::GetService<SilentConfigApi>();
  }
};
struct Rules {
  static void Init() {
    // The service must be in place before the types are registered. Otherwise they would go to the
    // silent API, which drops them.
    RemoteConfigPackage::DynamicRemoteConfigApi = KestrixServiceFactory::GetService<DynamicRemoteConfigService>();
    Api().RegisterConfigType("Rules", 2);
    Api().RegisterConfigType("Ads", 60);
  }
};
// The numbers order the start: the silent API comes at 61 and the real service at 1000, after the
// modules in between.
const Packages::Entry<OtherModules> _otherModules(61, "test.others", "test others", "1");
const Packages::Entry<Rules> _rules(1000, "test.rules", "test rules", "1");

// The value is put between the quotes as it is, so it must not contain quotes or backslashes. Both
// types use the key k, but only the property of Rules has a tag; the nulls in Ads check that such
// fields are accepted.
std::string ConfigWith(const std::string& value) {
  return R"([{"key": "k", "value": ")" + value + R"(", "configType": "Rules", "tags": ["a"], "version": 3},
             {"key": "k", "value": ")" +
         value + R"(", "configType": "Ads", "id": "7", "description": null, "tags": null}])";
}

struct DynamicConfigTest : StartedSdk {
  void Start() {
    StartedSdk::Start([this] { Engine::Time::SetUtc(Now); });
    Api().OnFetchCompleted().Add([this] { ++FetchCount; });
    Settle();
  }
  void Settle() {
    // When no work is pending, its results may still wait for the main loop, hence the additional
    // frames.
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    App->Frames(3);
  }
  void Return() {  // simulates the player's return to the game
    Engine::Application::SetPause(true);
    Engine::Application::SetPause(false);
    Settle();
  }
  // Moves only the clock, and backwards if the minutes are negative. Nothing is requested until
  // the test calls Return, Start or Fetch.
  void Wait(int32_t minutes) {
    Now = Now + Engine::TimeSpan::Seconds(minutes * 60);
    Engine::Time::SetUtc(Now);
  }
  static std::string Value(const std::string& configType = "Rules") {
    // The type is kept in a variable because the property pointer leads into it; the text is
    // copied before the type goes away.
    auto type = Api().GetConfigType(configType);
    const ConfigProperty* property = type.GetConfigProperty("k", {"a"});
    return property ? property->value : "none";
  }
  // Returns the types requested from the resolver since the last call, with the user.
  std::string Requested() {
    std::string requested;
    auto requests = Server.RequestsFor("/resolver/");
    // The position moves on with each call, so a test can also call this just to skip the requests
    // so far. A request for both types without a user reads ["Rules","Ads"]; and one for Ann's
    // rules ["Rules"]Ann;
    for (; _known < requests.size(); ++_known) {
      auto body = Engine::Json::Parse(requests[_known].Body);
      requested += Engine::Json::Write(body["configTypes"]) + body["userId"].ToText() + ";";
    }
    return requested;
  }
  Engine::DateTime Now = Engine::DateTime::Of({2026, 1, 31, 12}, Engine::DateKind::Utc);
  // Keeps counting across restarts, so a test that checks it sets it to zero first.
  int32_t FetchCount = 0;

 private:
  size_t _known = 0;
};

TEST_F(DynamicConfigTest, TheConfigurationIsFetchedWhenItExpiresAndStored) {
  Server.SetConfigProperties(ConfigWith("1"));
  Start();
  EXPECT_EQ(Requested(), R"(["Rules","Ads"];)");
  EXPECT_EQ(Value() + Value("Ads"), "11");
  auto request = Server.RequestsFor("/resolver/").back();
  EXPECT_EQ(request.Method + request.Target, "POST/resolver/v1/apps/test-key/configuration");
  EXPECT_NE(request.Headers.find("Bearer secret-resolver-token"), std::string::npos);
  // The token goes out in the header above but must not appear in the log.
  EXPECT_EQ(LogText().find("secret-"), std::string::npos);

  Server.SetConfigProperties(ConfigWith("2"));
  Wait(4);
  Return();
  // Rules is registered with 2, yet it still counts as fresh after 4 minutes. After 6 it is
  // requested again, while Ads with its 60 is not.
  EXPECT_EQ(Requested() + Value(), "1");
  Wait(2);
  auto before = Api().GetConfigType("Rules");
  Return();
  EXPECT_EQ(Requested() + Value(), R"(["Rules"];2)");
  // A type obtained earlier is a snapshot: the fetch in between doesn't change it.
  EXPECT_EQ(before.GetAllConfigProperties()[0].value, "1");

  Wait(1);
  Start();
  // No request after the restart means that the times of the last fetches were stored along with
  // the values.
  EXPECT_EQ(Requested() + Value(), "2");
  EXPECT_EQ(Api().GetConfigType("Rules").GetAllConfigProperties()[0].version, 3);
  EXPECT_EQ(Api().GetConfigType("Ads").GetAllConfigProperties()[0].id, "7");
  EXPECT_FALSE(Api().ExistsConfigType("Other"));

  Wait(-60);  // the device's clock was ahead
  Return();
  // The clock now shows 11:07, but Rules was fetched at 12:06 and Ads at 12:00. A time in the
  // future counts as expired, or else both types would stay unchanged for an hour.
  EXPECT_EQ(Requested(), R"(["Rules","Ads"];)");
}

TEST_F(DynamicConfigTest, AFailedFetchKeepsTheOldValuesAndIsRepeated) {
  Server.SetConfigProperties(ConfigWith("1"));
  Start();
  Requested();
  const LoopbackServer::Page damaged[] = {{""},
                                          {"[{"},
                                          {R"({"key": "k"})"},
                                          {"[1]"},
                                          {R"([{"key": "k", "value": "2", "configType": "Rules", "tags": 5}])"},
                                          {ConfigWith("2"), 500},
                                          {ConfigWith("2"), 302, {"Location: /elsewhere"}},
                                          {.Body = ConfigWith("2"), .Then = LoopbackServer::Fault::Closes, .Sent = 20}};
  // Waiting once is enough for all rounds, because a failed fetch must leave Rules expired. If it
  // renewed the time, the second round would request nothing.
  Wait(6);
  for (const auto& page : damaged) {
    Server.Serve("/resolver/", page);
    FetchCount = 0;
    Return();
    // The expected text consists of the request, the old value 1 and one completed fetch: a
    // failure completes, too.
    EXPECT_EQ(Requested() + Value() + std::to_string(FetchCount), R"(["Rules"];11)") << page.Body << page.Status;
  }
}

TEST_F(DynamicConfigTest, EachFetchCompletesOnceWhateverItsListenersDo) {
  Server.SetConfigProperties(ConfigWith("1"));
  Start();
  FetchCount = 0;
  Api().Fetch();
  EXPECT_EQ(FetchCount, 1);  // there was nothing to request
  // Longer than the 60 of Ads, so that both types are expired.
  Wait(100);
  // A fetch with nothing to request completes at once, as seen above. If this nested call raised
  // the event again, the listener would call itself without end.
  Api().OnFetchCompleted().Add([] { Api().Fetch(); });
  Api().OnFetchCompleted().Add([] { throw Engine::Error("breaks"); });
  Requested();
  Api().Fetch();
  Api().Fetch();
  Settle();
  // The second Fetch joins the one that is running: there is one request, and the count goes from
  // 1 to 2. The listener that throws doesn't prevent the next completion either.
  EXPECT_EQ(Requested() + std::to_string(FetchCount), R"(["Rules","Ads"];2)");
  Api().Fetch();
  EXPECT_EQ(FetchCount, 3);
}

TEST_F(DynamicConfigTest, EachPlayerGetsTheirOwnConfiguration) {
  auto signIn = [](const std::string& user) { CorePackage::CoreApi->SetProfileUserId(user); };
  Server.Serve("/resolver/", [&](const LoopbackServer::Request& request) -> LoopbackServer::Page {
    auto user = Engine::Json::Parse(request.Body)["userId"].ToText();
    // Bob signs in before Ann's response has arrived.
    if (user == "Ann") Engine::RunOnMainThread([=] { signIn("Bob"); });
    // Holds the response back so that the main loop has time to switch to Bob.
    if (user == "Ann") std::this_thread::sleep_for(std::chrono::milliseconds(50));
    return {user == "Cid" ? "" : ConfigWith("of " + user), user == "Cid" ? 503 : 200};
  });
  Start();
  EXPECT_EQ(Requested() + Value(), R"(["Rules","Ads"];of )");
  signIn("Ann");
  Settle();
  EXPECT_EQ(Requested() + Value(), "of ");  // until Ann's own values are there, those without a user are used
  Wait(6);
  Return();
  // Ann's request contains only Rules, as Ads is still fresh. Bob's contains both types, and Ann's
  // late response must not show up among his values.
  EXPECT_EQ(Requested() + Value() + Value("Ads"), R"(["Rules"]Ann;["Rules","Ads"]Bob;of Bobof Bob)");
  signIn("Cid");
  Settle();
  EXPECT_EQ(Requested() + Value(), R"(["Rules","Ads"]Cid;of Bob)");
  Start();
  // Nothing was ever received for Cid, so the restart asks for both types again, and Bob's stored
  // values remain in use.
  EXPECT_EQ(Requested() + Value(), R"(["Rules","Ads"]Cid;of Bob)");
}

TEST_F(DynamicConfigTest, TheShippedConfigurationIsUsedUntilThereIsANewerOne) {
  Server.Folder.Write("Assets/BuiltIn/KestrixConfig/test-key/default-config.json", R"({
    "Rules": {"properties": [{"key": "k", "value": "built", "tags": ["a"]}], "timestamp": "2026-01-31T11:58:00.0000000Z"},
    "Ads": {"properties": [{"key": "k", "value": "built"}], "timestamp": "2020-01-31T11:58:00.0000000Z"},
    "Broken": {"properties": [], "timestamp": "yesterday"}})");
  Start();
  // At the start at noon Rules is two minutes old and is not requested, whereas Ads from 2020 is.
  // An expired value is still used as long as nothing newer has arrived.
  EXPECT_EQ(Requested() + Value() + Value("Ads"), R"(["Ads"];builtbuilt)");
  // A type whose timestamp can't be read is dropped as a whole.
  EXPECT_FALSE(Api().ExistsConfigType("Broken"));
  Server.SetConfigProperties(ConfigWith("1"));
  Api().Fetch();
  Settle();
  EXPECT_EQ(Value() + Value("Ads"), "11");

  auto& files = Get<MountPointService>().GetMountPointForLocalPersistentStorage("brisomi-remoteconfig");
  const std::string cache = "dynamic_remote_config_cache.json";
  auto rules = Engine::Json::Parse(files.ReadAllText(cache))["Rules"];
  // Fields that the response didn't contain, such as the id, are not written.
  EXPECT_EQ(Engine::Json::Write(rules["properties"]),
            R"([{"key":"k","value":"1","configType":"Rules","version":3,"tags":["a"]}])");
  // Compared only up to the minute, so that the seconds don't matter.
  EXPECT_TRUE(rules["timestamp"].ToText().starts_with("2026-01-31T12:00:")) << rules["timestamp"].ToText();
  std::string path = files.ConvertRelativeMountPointPathToFullPath(cache);
  files.WriteAllText(cache, R"({"Rules": {"timestamp": "2026-01)");
  // Without a response from the server, the values after the next starts can only come from a
  // file.
  Server.Remove("/resolver/");
  Start();
  EXPECT_EQ(Value(), "built");
  // The file has to be removed first, since a link can't be created in its place while it exists.
  std::filesystem::remove(path);
  std::filesystem::create_symlink("/proc/self/mem", path);  // exists, but can't be read
  Start();
  EXPECT_EQ(Value(), "built");
}

// Damages the file and the response in many ways: what remains can be read without a crash, and the next valid response
// is used.
TEST_F(DynamicConfigTest, AfterAnyDamageTheNextValidResponseIsUsed) {
  Server.SetConfigProperties(ConfigWith("1"));
  Start();
  const std::string cache = "dynamic_remote_config_cache.json";
  auto path = Get<MountPointService>()
                  .GetMountPointForLocalPersistentStorage("brisomi-remoteconfig")
                  .ConvertRelativeMountPointPathToFullPath(cache);
  // Each round damages this valid text anew, not what the round before has left behind.
  const std::string whole = Engine::Files::ReadText(path);
  for (int32_t round = 0; round < 40; ++round) {
    // The file starts out with the value 1 and the damaged response with 3, so the 2 at the end
    // points to the valid response.
    std::string file = DamagedText(whole), response = DamagedText(ConfigWith("3"));
    Engine::Files::Write(path, file);
    Server.SetConfigProperties(response);
    Wait(100);
    Start();
    auto rules = Api().GetConfigType("Rules");
    for (const auto& property : rules.GetAllConfigProperties()) {
      property.GetValueAsIntList();
      property.GetValueAsInt();
    }
    Server.SetConfigProperties(ConfigWith("2"));
    // Parts of the damaged response may have been accepted and count as fresh. Without more time
    // passing, Fetch might then request nothing.
    Wait(100);
    Api().Fetch();
    Settle();
    EXPECT_EQ(Value() + Value("Ads"), "22") << file.substr(0, 500) << response.substr(0, 500);
  }
}

}  // namespace
}  // namespace Kestrix::RemoteConfig
