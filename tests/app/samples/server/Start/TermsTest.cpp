// The terms that players are asked to accept.
#include "engine/device/Bridge.h"
#include "source/Common/Components/TextMeshProHyperlinkOpener.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct TermsTest : StartedGame {};

TEST_F(TermsTest, TheLinksOpenTheDocuments) {
  Start();
  const auto text = [] {
    for (const auto* opener : Engine::Scenes::FindAll<TextMeshProHyperlinkOpener>()) {
      auto label = opener->Owner().Find<Engine::Label>();
      if (Shows("TERMS_OF_SERVICE_POPUP") && opener->IsActiveAndEnabled() && !label->LinkId(1).empty()) return label;
    }
    return Engine::Ref<Engine::Label>();
  };
  ASSERT_TRUE(App->FramesUntil([&] { return text() != nullptr; }));
  Wait(1);
  const auto corners = text()->GetRect().WorldCorners();
  for (int32_t link = 0; link < 2; ++link) {
    const size_t opened = Engine::Bridge::Calls("App.OpenAddress").size();
    for (Engine::Vector2 position{corners[0].X, corners[0].Y}; position.Y < corners[1].Y; position.X += 5) {
      if (position.X > corners[2].X) position = {corners[0].X, position.Y + 5};
      if (text()->LinkAt(position) != link) continue;
      TapAt(position);
      break;
    }
    EXPECT_EQ(Engine::Bridge::Calls("App.OpenAddress").size(), opened + 1);
    Wait(1);
  }
  EXPECT_TRUE(Shows("TERMS_OF_SERVICE_POPUP"));
}

}  // namespace
}  // namespace Quib
