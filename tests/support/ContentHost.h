#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "framework/Framework.h"
#include "protocol/content_versions.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "tests/support/TestFolder.h"

namespace Quib {

inline std::string Packed(const std::string& text) {
  Engine::Bytes packed = Engine::Gzip({text.begin(), text.end()});
  return {packed.begin(), packed.end()};
}

// The server's answer where all content has that version.
inline Client::TGetGameContentVersionConfigResponse Versions(const std::string& version) {
  Client::TGetGameContentVersionConfigResponse response;
  response.GameContentInfo->CdnPath = "cdn";
  auto& versions = response.GameContentInfo->GameContentVersion;
  for (auto type : Engine::EnumValues<Client::TEGameContentType>()) versions[type] = version;
  return response;
}

// Nobody waits half a minute for a host that is silent on purpose, nor gives one up that is only slow.
inline void BePatientWith(const LoopbackServer::Page& page) {
  ContentStallSeconds = page.Then == LoopbackServer::Mishap::Stalls ? 0.1f : 30;
}

// A host that keeps every version of the content that a test has published.
struct ContentHost : LoopbackServer {
  using Types = BundleEntry::Types;

  void PublishTexts(const std::string& version) {
    TestFolder folder;
    std::string texts = "texts " + version;
    for (std::string name : {"en_US", "en_US_liveops"}) {
      Engine::PackFiles(folder.Path + "/a.tgz", {{"data/" + name + ".csv", {texts.begin(), texts.end()}}});
      Engine::Bytes archive = Engine::Files::ReadBytes(folder.Path + "/a.tgz");
      Serve("/localization/" + version + "/" + name + ".tgz", Page{{archive.begin(), archive.end()}});
    }
  }
  void PublishList(Types type, const std::string& version, const std::string& list) {
    Serve(ListPath(type, version), Page{type == Types::AssetBundles ? Packed(list) : list});
  }

  static std::string BundleFolder(Types type, const std::string& version) {
    std::string folder = type == Types::SkillsBundles ? "skills" : type == Types::StatsBundles ? "stats" : "ftue";
    return type == Types::AssetBundles ? "/bundles/" + version + "/android/"
                                       : "/static-content/" + version + "/android/" + folder + "/";
  }
  static std::string ListPath(Types type, const std::string& version) {
    std::string name = type == Types::SkillsBundles  ? "character_skills/character_skills.data"
                       : type == Types::StatsBundles ? "character_stats/character_stats.data"
                       : type == Types::FtueBundles  ? "tutorial/tutorial.data"
                                                     : "bundles/bundles.data.gz";
    return BundleFolder(type, version) + "game_content/" + name;
  }
  static constexpr Types AllTypes[] = {Types::AssetBundles, Types::SkillsBundles, Types::StatsBundles,
                                       Types::FtueBundles};
};

// The game on a device, as often started as there are of these.
struct ContentDevice {
  Engine::Application App;
  QuibStaticContentManager& Content;

  ContentDevice(const std::string& folder, const std::string& host)
      : App({.Data = folder}), Content(Start(folder, host)) {}
  bool Initialize() {
    std::optional<bool> end;
    Content.InitializeStaticContentFinished.Add([&](auto&, const auto& args) { end = args.WasSuccessful; });
    Content.Initialize();
    EXPECT_TRUE(App.FramesUntil([&] { return end.has_value(); }));
    Content.InitializeStaticContentFinished.Clear();
    return end.value_or(false);
  }
  UpdateStaticContentEventArgs Update(const Client::TGetGameContentVersionConfigResponse& versions) {
    std::vector<UpdateStaticContentEventArgs> ends;
    decltype(Content.UpdateStaticContentFinished)::Listener listener = [&](auto&, const auto& args) {
      ends.push_back(args);
    };
    Content.UpdateStaticContentFinished.Add(listener);
    Content.UpdateStaticContent(versions);
    EXPECT_TRUE(App.FramesUntil([&] { return !ends.empty(); }));
    App.Frames(2);
    Content.UpdateStaticContentFinished.Remove(listener);
    EXPECT_EQ(ends.size(), 1u);
    return ends.empty() ? UpdateStaticContentEventArgs() : ends[0];
  }

 private:
  QuibStaticContentManager& Start(const std::string& folder, const std::string& host) {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = folder + "/shipped";
    Engine::WebRequest::Route("https://cdn/", host + "/");
    return QuibStaticContentManager::Instance();
  }
};

// This program once more, as a game that plays until it is killed:
//   [[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));
class KilledGame : public testing::Environment {
 public:
  using Play = void (*)(const std::string& folder, const std::string& host);  // should never end
  explicit KilledGame(Play play) : _play(play) {}

  static void PlayAndKill(const std::string& folder, const LoopbackServer& host, useconds_t delay) {
    int32_t before = host.Count();
    std::string address = host.Address();
    pid_t game = fork();
    if (game == 0) {
      setenv("GAME_FOLDER", folder.c_str(), 1);
      setenv("GAME_HOST", address.c_str(), 1);
      execl("/proc/self/exe", "game", nullptr);
      _exit(3);
    }
    for (int i = 0; i < 10'000 && host.Count() == before; ++i) usleep(1000);  // until it asks for content
    usleep(delay);
    EXPECT_EQ(waitpid(game, nullptr, WNOHANG), 0) << "The game has ended by itself.";
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  void SetUp() override {
    if (!getenv("GAME_FOLDER")) return;
    _play(getenv("GAME_FOLDER"), getenv("GAME_HOST"));
    _exit(1);
  }

 private:
  Play _play;
};

}  // namespace Quib
