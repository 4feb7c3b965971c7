#include "engine/net/WebRequest.h"
#include "engine/render/Texture.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "tests/support/StartedSdk.h"

namespace Kestrix::Assets {
namespace {

// Returns the start of a PNG file, which contains its size.
std::string Picture(char width, char height) {
  return std::string("\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0", 19) + width + std::string(3, '\0') + height;
}

struct AssetsTest : StartedSdk {
  void SetUp() override {
    Start();
    Engine::WebRequest::Route("https://files.publisher.test", Server.Address() + "/files");
  }
  static IAssetsApi& Api() { return *AssetsPackage::AssetsApi; }
  static std::string Url(const std::string& name) { return "https://files.publisher.test/" + name; }
  // Returns the name under which the file is stored, or "" after a failure; once for each callback.
  std::string Download(const std::string& uri) {
    auto responses = std::make_shared<std::string>();
    Api().DownloadAsset(uri, [responses](const std::string& name) { *responses += "[" + name + "]"; });
    Settle();
    return *responses;
  }
  void Settle() {
    EXPECT_TRUE(App->FramesUntil([] { return Engine::PendingWork::Count() == 0; }));
    App->Frames(3);
  }
  static std::string Content(const std::string& name) {
    auto data = Api().ReadAsset(name);
    return {data.begin(), data.end()};
  }
};

TEST_F(AssetsTest, AnAssetIsStoredUnderTheLastPartOfItsAddress) {
  Server.Serve("/files/a/icon.png", LoopbackServer::Page{"first"});
  EXPECT_EQ(Download(Url("a/icon.png")), "[icon.png]");
  EXPECT_EQ(Download(Url("a/icon.png?v=3")), "[icon.png?v=3]");
  Server.Serve("/files/a/icon.png", LoopbackServer::Page{"second"});
  EXPECT_EQ(Download(Url("a/icon.png")), "[icon.png]");
  EXPECT_EQ(Content("icon.png") + Content("icon.png?v=3"), "secondfirst");

  std::string local = Server.Folder.Write("of the player/font.ttf", "font");
  EXPECT_EQ(Download("file://" + local.replace(local.find(' '), 1, "%20")), "[font.ttf]");

  Start();
  EXPECT_EQ(Content("icon.png") + Content("font.ttf"), "secondfont");
  EXPECT_TRUE(Api().DeleteAsset("icon.png"));
  EXPECT_FALSE(Api().DeleteAsset("icon.png"));
  EXPECT_FALSE(Api().ExistsAsset("icon.png"));
}

TEST_F(AssetsTest, EachDownloadCallsBackOnceAlsoAfterAFailure) {
  Server.Serve("/files/old.png", LoopbackServer::Page{"old"});
  Download(Url("old.png"));
  Server.Serve("/files/old.png", LoopbackServer::Page{"new", 500});
  Server.Serve("/files/empty.png", LoopbackServer::Page{""});
  Server.Serve("/files/torn.png", LoopbackServer::Page{.Body = "0123456789", .Then = LoopbackServer::Fault::Closes});
  Server.Serve("/files/", LoopbackServer::Page{"page"});
  for (const std::string& uri : {Url("old.png"), Url("empty.png"), Url("torn.png"), Url(""), Url("a?x=/.."),
                                 std::string("file:///no/such.png"), std::string("https://unreachable.test/x.png")}) {
    EXPECT_EQ(Download(uri), "[]") << uri;
  }
  Server.Serve("/files/x.png", LoopbackServer::Page{.Body = "half", .Then = LoopbackServer::Fault::Stalls, .Sent = 2});
  PublisherConfig::GetConfig().StallSeconds = 0.1f;
  EXPECT_EQ(Download(Url("x.png")), "[]");
  PublisherConfig::GetConfig().StallSeconds = 30;
  EXPECT_EQ(Content("old.png"), "old");
  EXPECT_THROW(Api().DownloadAsset("icon.png", {}), Engine::FormatError);
  EXPECT_THROW(Api().ExistsAsset(""), Engine::ArgumentError);

  std::string responses;
  for (const char* name : {"empty.png", "good.png"}) {
    Api().DownloadAsset(Url(name), [&responses](const std::string& stored) { responses += "[" + stored + "]"; });
  }
  Settle();
  EXPECT_TRUE(responses == "[][good.png]" || responses == "[good.png][]") << responses;
}

TEST_F(AssetsTest, ASpriteIsCreatedOnceAndOnlyFromAnImage) {
  Server.Serve("/files/icon.png", LoopbackServer::Page{Picture(8, 4)});
  Server.Serve("/files/page.png", LoopbackServer::Page{"<html>"});
  std::string imported;
  auto noteSprite = [&](const std::string& name, const Engine::Ref<Engine::Sprite>& sprite) {
    imported += name + (sprite ? "+ " : "- ");
  };
  for (const char* name : {"icon.png", "page.png"}) {
    Api().ImportSprite(Url(name), noteSprite);
    Settle();
  }
  Api().ImportSprite("https://unreachable.test/x.png", noteSprite);
  Settle();
  EXPECT_EQ(imported, "icon.png+ page.png- - ");

  auto icon = Api().GetSprite("icon.png");
  EXPECT_EQ(icon->Rect.Width, 8);
  EXPECT_EQ(icon, Api().GetSprite("icon.png"));
  EXPECT_FALSE(Api().GetSprite("page.png"));
  EXPECT_FALSE(Api().GetSprite("unknown.png"));

  Server.Serve("/files/page.png", LoopbackServer::Page{Picture(2, 2)});
  Download(Url("page.png"));
  auto settings = Engine::CreateAsset<Engine::Texture>();
  settings->MipCount = 3;
  Api().SetSpriteImportSettings(settings);
  EXPECT_EQ(Api().GetSprite("page.png")->Texture->MipCount, 3);
  EXPECT_EQ(icon->Texture->MipCount, 1);

  Engine::Ref<Engine::Texture> texture = icon->Texture;
  Api().FreeSprite("icon.png");
  Api().FreeSprite("icon.png");
  App->Frames(1);
  EXPECT_FALSE(icon || texture);
  EXPECT_TRUE(Api().GetSprite("icon.png"));
}

TEST_F(AssetsTest, AFontIsMadeOutOfItsFile) {
  Server.Serve("/files/font.ttf", LoopbackServer::Page{"font"});
  Download(Url("font.ttf"));
  auto font = Api().GetFont("font.ttf");
  EXPECT_EQ(font->Path, Api().GetAssetPath("font.ttf"));
  EXPECT_EQ(font, Api().GetFont("font.ttf"));
  Api().FreeFont("font.ttf");
  App->Frames(1);
  EXPECT_FALSE(font);
}

}  // namespace
}  // namespace Kestrix::Assets
