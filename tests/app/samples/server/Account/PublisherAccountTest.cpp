// The player's account with the publisher. The player signs in on a web page, and a link returns the result.
#include "app/samples/loopback/LoopbackServer.h"
#include "engine/device/Bridge.h"
#include "engine/net/WebRequest.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Engine::Bridge;

struct PublisherAccountTest : StartedGame {
  LoopbackServer Publisher;

  // Opens the sign-in page and returns through this link, in which STATE is replaced by the page's `state`. Returns the
  // result.
  std::optional<bool> IsBoundAfter(std::string link) {
    std::optional<bool> isBound;
    AccountSystem::Instance().BindKestrixId(false, [&](bool isSuccess, const auto&...) { isBound = isSuccess; });
    const size_t before = Bridge::Calls("android.net.Uri.parse").size();
    App->FramesUntil([&] { return Bridge::Calls("android.net.Uri.parse").size() > before; });
    const std::string page = Bridge::Calls("android.net.Uri.parse").back().Arguments[0].ToText();
    EXPECT_TRUE(page.starts_with("https://sign-in.publisher.example/authorize?")) << page;
    const size_t state = page.find("&state=") + 7;
    if (size_t at = link.find("STATE"); at != std::string::npos) {
      link.replace(at, 5, page.substr(state, page.find('&', state) - state));
    }
    Engine::OpenLink(link);
    App->FramesUntil([&] { return isBound.has_value(); });
    return isBound;
  }
};

TEST_F(PublisherAccountTest, ThePageSetInTheBuildLinksThePublisherAccount) {
  Start();
  ASSERT_TRUE(GoHome());
  Engine::WebRequest::Route("https://identity.publisher.example", Publisher.Address());
  Publisher.Serve("/identity/", LoopbackServer::Page{R"({"access_token": "robin", "id_token": "id"})"});
  EXPECT_EQ(IsBoundAfter("fablorn://loggedin/?error=cancelled"), false);
  EXPECT_FALSE(AccountSystem::Instance().IsKestrixIdSignedIn());
  EXPECT_EQ(IsBoundAfter("fablorn://loggedin/?code=c&state=STATE"), true);
  EXPECT_TRUE(AccountSystem::Instance().IsKestrixIdSignedIn());
}

}  // namespace
}  // namespace Quib
