#include "source/Common/Downloads/DownloadableAssetSystem.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "framework/Framework.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Texture = Engine::Ref<Engine::Texture>;
using Texts = std::vector<std::string>;

Engine::Bytes Picture(uint8_t width) {
  Engine::Bytes png{0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};
  png.resize(24);
  png[19] = width;
  png[23] = 1;
  return png;
}

struct DownloadableAssetSystemTest : testing::Test {
  TestFolder Folder;
  std::optional<Engine::Application> App;
  std::map<std::string, Engine::Bytes> Pages;
  int32_t Failures = 0;  // this many requests fail before one succeeds
  Texts Requested, Responses;

  DownloadableAssetSystemTest() { Start(); }
  void Start() {  // the next run of the game
    App.reset();
    App.emplace(Engine::ApplicationSettings{.Data = Folder.Path});
    Morvent::AddFramework();
    App->Start();
    Engine::WebRequest::SetServer([this](const Engine::WebRequest& request) {
      Requested.push_back(request.Url);
      if (Failures > 0) {
        --Failures;
        return Engine::WebReply{.Result = Engine::WebResult::ConnectionError, .Status = 0};
      }
      return Engine::WebReply{.Body = Pages[request.Url]};
    });
  }
  DownloadableAssetRef<Texture> Load(const std::string& url) {
    return DownloadableAssetSystem::Instance().LoadAsset<Texture>(
        url, DownloadableAssetConversion::ToTexture2D(),
        [this](const DownloadableAssetRef<Texture>& asset) {
          Responses.push_back(asset->Asset() ? std::to_string(asset->Asset()->Width) : "none");
        },
        [this] { Responses.push_back("error"); });
  }
  Texts TakeResponses(size_t count) {
    EXPECT_TRUE(App->FramesUntil([&] { return Responses.size() >= count; }));
    App->Frames(3);
    return std::exchange(Responses, {});
  }
  Texts TakeRequested() { return std::exchange(Requested, {}); }
  std::vector<std::filesystem::path> CacheFiles() const {
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(Engine::Device().DataFolder + "/temp")) {
      files.push_back(file.path());
    }
    return files;
  }
};

TEST_F(DownloadableAssetSystemTest, EachAddressIsDownloadedOnce) {
  Pages = {{"http://a/x.png", Picture(3)}, {"https://b/x.jpg", Picture(4)}, {"HTTPS://c.net/liveops/", Picture(5)}};
  Load("a/x.png");
  Load("");
  Load("https://b/x.jpg");  // the same name at another address is another picture
  Load("HTTPS://c.netliveops/");
  EXPECT_EQ(TakeResponses(3), Texts({"3", "4", "5"}));
  EXPECT_EQ(TakeRequested(), Texts({"http://a/x.png", "https://b/x.jpg", "HTTPS://c.net/liveops/"}));

  Start();
  Load("https://b/x.jpg");
  EXPECT_EQ(TakeResponses(1), Texts({"4"}));
  EXPECT_EQ(TakeRequested(), Texts());
  for (const auto& file : CacheFiles()) {
    std::string text = Engine::Files::ReadText(file);
    EXPECT_EQ(text.find("PNG"), std::string::npos);
    Engine::Files::Write(file, text.substr(0, 70));
  }
  Start();
  Load("https://b/x.jpg");  // damaged on disk
  EXPECT_EQ(TakeResponses(1), Texts({"4"}));
  EXPECT_EQ(TakeRequested(), Texts({"https://b/x.jpg"}));
}

TEST_F(DownloadableAssetSystemTest, ADownloadHasThreeAttemptsAndKeepsNoDamagedFile) {
  Pages["http://a/x"] = Picture(3);
  Failures = 2;
  Load("http://a/x");
  EXPECT_EQ(TakeResponses(1), Texts({"3"}));
  Failures = 3;
  Load("http://a/y");
  EXPECT_EQ(TakeResponses(1), Texts({"error"}));
  EXPECT_EQ(TakeRequested().size(), 6u);

  Pages["http://a/z"] = {'<', 'h', 't', 'm', 'l', '>'};
  Load("http://a/z");
  EXPECT_EQ(TakeResponses(1), Texts({"error"}));
  Pages["http://a/z"] = Picture(9);
  Load("http://a/z");
  EXPECT_EQ(TakeResponses(1), Texts({"9"}));
}

TEST_F(DownloadableAssetSystemTest, RequestsCanBeUnloadedAndReset) {
  Pages = {
      {"http://a/1", Picture(1)}, {"http://a/2", Picture(2)}, {"http://a/3", Picture(3)}, {"http://a/4", Picture(4)}};
  auto first = Load("http://a/1");
  auto second = Load("http://a/2");
  auto third = Load("http://a/3");
  second->Unload();
  EXPECT_EQ(TakeResponses(2), Texts({"1", "3"}));
  Texture picture = first->Asset();
  EXPECT_TRUE(picture);
  first->Unload();
  EXPECT_FALSE(picture || first->Asset());

  Load("http://a/4");  // is being downloaded
  App->Frame();
  Load("http://a/2");
  Load("http://a/3");
  DownloadableAssetSystem::Instance().Reset();
  EXPECT_EQ(std::exchange(Responses, {}), Texts({"none", "none"}));
  EXPECT_EQ(TakeResponses(1), Texts({"4"}));
}

TEST_F(DownloadableAssetSystemTest, FilesUnusedForFifteenDaysAreDeleted) {
  std::string folder = Engine::Device().DataFolder + "/temp/";
  for (auto [name, hours] : {std::pair("old", 15 * 24 + 1), {"young", 14 * 24}}) {
    Engine::Files::Write(folder + name, "x");
    const timespec times[] = {{time(nullptr) - hours * 3600, 0}, {0, UTIME_OMIT}};
    utimensat(AT_FDCWD, (folder + name).c_str(), times, 0);
  }
  Pages["http://a/1"] = Picture(1);
  Load("http://a/1");
  TakeResponses(1);
  EXPECT_FALSE(Engine::Files::Exists(folder + "old"));
  EXPECT_TRUE(Engine::Files::Exists(folder + "young"));
}

struct Screen : Engine::Component {
  PropertyBinding<RawImageBindingSetup> Image;
  PropertyBinding<Texture> Picture;
  void Show(const std::string& path) { DownloadableAssetHelper::DownloadAndFillRawImage(path, this, Image, &Picture); }
};

TEST_F(DownloadableAssetSystemTest, AScreenShowsTheLastRequestedPicture) {
  Pages = {{"http://a/1", Picture(1)}, {"http://a/2", Picture(2)}};
  auto& screen = Engine::SceneObject::Create("screen").Add<Screen>();
  screen.Show("http://a/1");
  screen.Show("http://a/1");
  EXPECT_EQ(screen.Image, RawImageBindingSetup::Loading);
  screen.Show("http://a/2");
  ASSERT_TRUE(App->FramesUntil([&] { return bool(screen.Picture.Value()); }));
  App->Frames(5);
  EXPECT_EQ(screen.Picture.Value()->Width, 2);
  EXPECT_EQ(screen.Image, (RawImageBindingSetup{ERawImageBindingState::On, screen.Picture.Value()}));

  Failures = 3;
  screen.Show("http://a/3");
  App->FramesUntil([&] { return Failures == 0; });
  App->Frames(5);
  EXPECT_EQ(screen.Image, RawImageBindingSetup::Loading);
  Pages["http://a/3"] = Picture(3);
  screen.Show("http://a/3");  // once more
  ASSERT_TRUE(App->FramesUntil([&] { return screen.Image != RawImageBindingSetup::Loading; }));
  Texture picture = screen.Picture;
  Engine::Destroy(screen.Owner());
  App->Frame();
  EXPECT_TRUE(picture);
  DownloadableAssetHelper::ClearAllDestroyed();
  EXPECT_FALSE(picture);
}

}  // namespace
}  // namespace Quib
