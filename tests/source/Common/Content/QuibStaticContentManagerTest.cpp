#include "source/Common/Content/QuibStaticContentManager.h"

#include <gtest/gtest.h>

#include "client/QuibPlatformFacade.h"
#include "client/ThriftConvert.h"
#include "engine/core/Json.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Content/BundleContentIO.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ContentDevice.h"
#include "tests/support/KilledGame.h"

namespace Quib {
namespace {

using Client::TEGameContentType;
using Engine::Files;
using Page = LoopbackServer::Page;
using Fault = LoopbackServer::Fault;

// A list whose only bundle is named after its version.
std::string List(const std::string& version) {
  BundleEntryListContainer list{{std::make_shared<BundleEntry>("bundle" + version, 1, 2, "h")}};
  return Engine::Json::Write(list);
}

struct OneBundleHost : ContentHost {
  void Publish(const std::string& version) {
    PublishTexts(version);
    for (Types type : AllTypes) PublishList(type, version, List(version));
  }
  static std::string Main(const std::string& version) { return ListPath(Types::AssetBundles, version); }
  static std::string Skills(const std::string& version) { return ListPath(Types::SkillsBundles, version); }
};

struct Device : ContentDevice {
  using ContentDevice::ContentDevice;
  template <class T>
  std::string FirstBundle() {
    return Content.GetManager<T>()->GetContent().BundleEntryList.at(0)->LocalPath;
  }
  std::string Texts() {
    return Files::ReadText(Content.GetManager<CoreLocalizationContentManager>()->GetLocalizationFile());
  }
};

struct StaticContentUpdateTest : testing::Test {
  TestFolder Folder;
  OneBundleHost Host;
};

TEST_F(StaticContentUpdateTest, AfterTheFirstDownloadOnlyChangesAreLoaded) {
  Host.Publish("1");
  Host.Publish("2");
  Device device(Folder.Path, Host.Address());
  EXPECT_THROW(device.Content.UpdateStaticContent("1.0"), Engine::InvalidOperationError);
  EXPECT_TRUE(device.Initialize());
  EXPECT_TRUE(device.Content.IsInitialized());
  EXPECT_FALSE(device.Content.IsUpToDate());
  auto end = device.Update(Versions("1"));
  EXPECT_TRUE(end.WasSuccessful && end.HasAnyRequiredManagers());
  EXPECT_TRUE(device.Content.IsUpToDate());
  EXPECT_EQ(Host.Count(), 5);  // events have no texts of their own, as their version is the same
  EXPECT_EQ(device.FirstBundle<OnlineBundleContentManager>(), "bundle1");
  EXPECT_EQ(device.Texts(), "texts 1");
  EXPECT_EQ(device.Content.GetManager<OnlineBundleContentManager>()->BundleBaseUrl(), "https://cdn/bundles/1/android");
  EXPECT_EQ(device.Content.GetManager<OnlineVadovSkillContentManager>()->BundleBaseUrl(),
            "https://cdn/static-content/1/android/skills");

  EXPECT_TRUE(device.Update(Versions("1")).UpdatedContentManagers.empty());
  auto versions = Versions("1");
  versions.GameContentInfo->GameContentVersion[TEGameContentType::CHARACTER_SKILLS] = "2";
  end = device.Update(versions);
  ASSERT_EQ(end.UpdatedContentManagers.size(), 1u);
  EXPECT_TRUE(end.UpdatedContentManagers[0].As<IVadovSkillContentManager>());
  EXPECT_EQ(Host.Count(), 6);
  EXPECT_EQ(device.FirstBundle<OnlineVadovSkillContentManager>(), "bundle2");

  device.Content.DeleteVersionFile<IVadovSkillContentManager>();
  EXPECT_EQ(device.Update(versions).UpdatedContentManagers.size(), 1u);
}

struct Reporter : Engine::Object, Kestrix::ErrorReporter::IErrorReporterApi {
  std::map<std::string, std::string> Data;
  void Log(const std::string&, const std::string&, const Filter&) override {}
  void SetCustomData(const std::string& category, const std::string& name, const std::string& value,
                     const Filter&) override {
    Data[category + "/" + name] = value;
  }
};

TEST_F(StaticContentUpdateTest, TheServerSetsTheVersions) {
  Host.Publish("1");
  Reporter reporter;
  Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi = reporter;
  Device device(Folder.Path, Host.Address());
  device.Initialize();
  using namespace Client;
  QuibPlatformFacade::Instance().Setup(
      {Host.Address(), std::make_shared<EngineRequestExecutorFactory>(ExecutorType::EngineWebRequestExecutor)});
  Engine::WebRequest::Route(Host.Address(), Host.Address());
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { errors.push_back(message); });
  device.Content.UpdateStaticContent("2.5");
  device.App.FramesUntil([&] { return !errors.empty(); });
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_EQ(errors[0].Service, EServiceErrorGroup::Content);

  TResponseWrapper response;
  response.ThriftResponseData = ThriftConvert::SerializeObject(Versions("1"));
  Engine::Bytes body = ThriftConvert::SerializeObject(response);
  Host.Serve("/content/getGameContentVersionConfig", Page{{body.begin(), body.end()}});
  device.Content.UpdateStaticContent("2.5");
  device.App.FramesUntil([&] { return device.Content.IsUpToDate(); });
  EXPECT_EQ(device.Texts(), "texts 1");
  EXPECT_EQ(errors.size(), 1u);
  EXPECT_EQ(reporter.Data["Environment/GCV_CHARACTER_SKILLS"], "1");
}

TEST_F(StaticContentUpdateTest, ShippedListsAreNotDownloaded) {
  Host.Publish("1");
  Folder.Write("shipped/GameContentVersions/bundlesVersion.data", "1\n");
  Folder.Write("shipped/game_content/bundles/bundles.data.gz", Packed(List("1")));
  Device device(Folder.Path, Host.Address());
  device.Initialize();
  EXPECT_TRUE(device.Update(Versions("1")).WasSuccessful);
  EXPECT_EQ(Host.Count(OneBundleHost::Main("1")), 0);
  EXPECT_EQ(device.FirstBundle<OnlineBundleContentManager>(), "bundle1");
}

TEST_F(StaticContentUpdateTest, ARestartOnlyReportsItsOwnUpdate) {
  Host.Publish("1");
  Device device(Folder.Path, Host.Address());
  device.Initialize();
  device.Update(Versions("1"));
  bool hasFailed = false;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&](const auto&) { hasFailed = true; });
  Host.Publish("2");
  Host.Serve(OneBundleHost::Main("2"), {.Body = "none", .Status = 404});
  Host.Serve(OneBundleHost::Skills("2"), {.Body = List("2"), .Then = Fault::Stalls, .Sent = 9});
  device.Content.UpdateStaticContent(Versions("2"));
  while (!hasFailed) device.App.Frame();
  Morvent::EventProxy::StopAllCoroutines();  // as after a restart
  Host.Publish("2");
  device.Initialize();
  EXPECT_TRUE(device.Update(Versions("2")).WasSuccessful);
}

TEST_F(StaticContentUpdateTest, AFailureIsReportedAndKeepsTheOldList) {
  Host.Publish("1");
  Device device(Folder.Path, Host.Address());
  std::vector<ErrorNotificationMessage> errors;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const auto& message) { errors.push_back(message); });
  device.Initialize();
  device.Update(Versions("1"));
  std::string list = Packed(List("2"));
  struct Case {
    std::string Name, Path;
    Page Response;
  };
  for (const Case& fault : std::vector<Case>{
           {"missing", OneBundleHost::Main("2"), {.Body = "none", .Status = 404}},
           {"missing, told in JSON", OneBundleHost::Skills("2"), {.Body = "{\"BundleEntryList\":[]}", .Status = 404}},
           {"silent", OneBundleHost::Main("2"), {.Body = list, .Then = Fault::Stalls, .Sent = 9}},
           {"hanging up", OneBundleHost::Skills("2"), {.Body = List("2"), .Then = Fault::Closes, .Sent = 9}},
           {"empty", OneBundleHost::Main("2"), {}},
           {"empty, unpacked", OneBundleHost::Skills("2"), {}},
           {"cut off", OneBundleHost::Main("2"), {.Body = list.substr(0, list.size() - 9)}},
           {"cut off before", OneBundleHost::Main("2"), {.Body = Packed(List("2").substr(0, 40))}},
           {"cut off, unpacked", OneBundleHost::Skills("2"), {.Body = List("2").substr(0, 40)}},
           {"another page", OneBundleHost::Skills("2"), {.Body = "<html>"}},
       }) {
    SCOPED_TRACE(fault.Name);
    Host.Publish("2");
    Host.Serve(fault.Path, fault.Response);
    BePatientWith(fault.Response);
    auto versions = Versions("1");
    bool isMain = fault.Path == OneBundleHost::Main("2");
    auto type = isMain ? TEGameContentType::BUNDLE : TEGameContentType::CHARACTER_SKILLS;
    versions.GameContentInfo->GameContentVersion[type] = "2";
    errors.clear();
    auto end = device.Update(versions);
    EXPECT_TRUE(!end.WasSuccessful && end.HasAnyRequiredManagers());
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].Behaviour, EErrorBehaviour::BundleError);
    const std::string should =
        fault.Path + " has to be a list of bundles in JSON" + (isMain ? ", packed by gzip." : ".");
    const std::string log = Engine::Log::Lines().back().Text;
    EXPECT_NE(log.find(should), std::string::npos) << log;
    EXPECT_EQ(device.FirstBundle<OnlineBundleContentManager>(), "bundle1");
    EXPECT_EQ(device.FirstBundle<OnlineVadovSkillContentManager>(), "bundle1");
    EXPECT_TRUE(device.Content.GetSkillManager()->IsUpToDate());  // the game goes on with the version that it has
  }
  BePatientWith({});
  Host.Publish("2");
  EXPECT_TRUE(device.Update(Versions("2")).WasSuccessful);
  EXPECT_EQ(device.FirstBundle<OnlineBundleContentManager>(), "bundle2");
}

TEST_F(StaticContentUpdateTest, AResponseWithoutAVersionEndsTheUpdate) {
  Host.Publish("1");
  Device device(Folder.Path, Host.Address());
  device.Initialize();
  auto versions = Versions("1");
  versions.GameContentInfo->GameContentVersion.erase(TEGameContentType::CHARACTER_STATS);
  auto end = device.Update(versions);
  EXPECT_TRUE(!end.WasSuccessful && end.HasAnyRequiredManagers());
  EXPECT_EQ(device.FirstBundle<OnlineVadovSkillContentManager>(), "bundle1");
  EXPECT_TRUE(device.Update(Versions("1")).WasSuccessful);
}

TEST_F(StaticContentUpdateTest, NamesOutsideTheBundlesFolderAreSkipped) {
  Host.Publish("1");
  Host.Serve(OneBundleHost::Skills("1"),
             Page{R"({"BundleEntryList":[{"LocalPath":"../../preferences"},{"LocalPath":"good","Type":2}]})"});
  Device device(Folder.Path, Host.Address());
  device.Initialize();
  device.Update(Versions("1"));
  auto list = device.Content.GetManager<OnlineVadovSkillContentManager>()->GetContent().BundleEntryList;
  ASSERT_EQ(list.size(), 1u);
  EXPECT_EQ(list[0]->ToDebugString(), "SkillsBundles|good|DoNotDownload|VeryLow|0|0|");
}

TEST_F(StaticContentUpdateTest, AFullDiskKeepsTheOldList) {
  struct FullDisk : DefaultFile {
    bool IsFull = false;
    void WriteAllBytes(const std::string& path, const Engine::Bytes& bytes) override {
      if (IsFull) throw Engine::FileError("full", path, std::make_error_code(std::errc::no_space_on_device));
      DefaultFile::WriteAllBytes(path, bytes);
    }
  };
  Host.Publish("1");
  Host.Publish("2");
  Device device(Folder.Path, Host.Address());
  auto disk = std::make_shared<FullDisk>();
  ContentServices services{.File = disk};
  auto lists = std::make_shared<BundleContentIO>(TEGameContentType::TUTORIAL, "", Folder.Path, false, services);
  OnlineContentManager manager(TEGameContentType::TUTORIAL, "", Folder.Path, lists);
  std::vector<bool> ends;
  manager.UpdateFilesFinished.Add([&](auto&, const auto& args) { ends.push_back(args.Success); });
  auto update = [&](const std::string& version) {
    auto config = manager.GetConfig(Versions(version));
    bool isMatched = false;
    manager.MatchVersionFinished.Add([&](auto&, const auto&) { isMatched = true; });
    manager.MatchVersion(config);
    device.App.FramesUntil([&] { return isMatched; });
    manager.MatchVersionFinished.Clear();
    manager.UpdateFiles(config);
    size_t before = ends.size();
    device.App.FramesUntil([&] { return ends.size() > before; });
  };
  update("1");
  disk->IsFull = true;
  update("2");
  EXPECT_EQ(lists->GetContentFromPersistentData().BundleEntryList.at(0)->LocalPath, "bundle1");
  disk->IsFull = false;
  update("2");
  EXPECT_EQ(ends, (std::vector<bool>{true, false, true}));
  EXPECT_EQ(lists->GetContentFromPersistentData().BundleEntryList.at(0)->LocalPath, "bundle2");
}

// ---- Killed at any moment

std::string Trim(std::string text) {
  text.erase(text.find_last_not_of("\r\n ") + 1);
  return text;
}

// Whatever version a device claims to have, all files of that version are there and intact.
bool IsWhole(const std::string& folder) {
  std::string data = folder + "/data/";
  auto read = [&](const std::string& name) {
    return Files::Exists(data + name) ? Trim(Files::ReadText(data + name)) : "";
  };
  std::string texts = read("Localization/Core/en_US.version");
  bool isWhole = texts.empty() || read("Localization/Core/Content/data/en_US.csv") == "texts " + texts;
  for (std::string kind : {"bundles", "character_skills", "character_stats", "tutorial"}) {
    std::string version = read("GameContentVersions/" + kind + "Version.data");
    isWhole &= version.empty() || read("game_content/" + kind + "/" + kind + ".data") == List(version);
  }
  return isWhole;
}

// Updates to one version after the other.
void Play(const std::string& folder, const std::string& host) {
  Device device(folder, host);
  if (!device.Initialize()) return;
  for (int round = 0; device.Update(Versions(std::to_string(1 + round % 2))).WasSuccessful;) ++round;
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(StaticContentUpdateTest, AfterAKillTheContentIsIntactAndTheUpdateContinues) {
  Host.Publish("1");
  Host.Publish("2");
  for (useconds_t i = 0; i < 16; ++i) {
    KilledGame::PlayAndKill(Folder.Path, Host, 2'719 * i);
    EXPECT_TRUE(IsWhole(Folder.Path));
  }
  Device device(Folder.Path, Host.Address());
  EXPECT_TRUE(device.Initialize());
  EXPECT_TRUE(device.Update(Versions("2")).WasSuccessful);
  EXPECT_EQ(device.Texts(), "texts 2");
}

}  // namespace
}  // namespace Quib
