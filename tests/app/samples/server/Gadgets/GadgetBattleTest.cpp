// The server repeats each battle with the gadgets that it knows about.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "engine/core/Random.h"
#include "engine/files/Crypto.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct GadgetBattleTest : PlayedModes {
  void SetUp() override {
    for (size_t i = 0; i < 40; ++i) {
      const auto owned = Server.Player().Of<Samples::PlayerGadgets>();
      auto& gadgets = owned->All;
      Client::TPlayerGadget gadget = gadgets[i % 8];
      gadget.PlayerGadgetId = Engine::Uuid();
      gadget.PrimaryStat->Stat = int32_t(i % 9);
      gadget.PrimaryStat->Value = int32_t(1'000 + 100 * i);
      gadget.SubStats.push_back({{int32_t(i % 7), 333}});
      gadgets.push_back(gadget);
    }
    PlayedModes::SetUp();
  }
};

TEST_F(GadgetBattleTest, TheServerAcceptsBattlesWithAnyGadgets) {
  const auto service = Service<GadgetService>();
  ASSERT_TRUE(App->FramesUntil([&] { return service->IsListGadgetsRequestDone; }));
  const uint32_t seed = Engine::Random::Seed();
  SCOPED_TRACE(seed);
  std::mt19937 random(seed);
  const std::string heroes[] = {"chief", "judge", "mend", "wall"};
  ModePlayer::Team = {std::begin(heroes), std::end(heroes)};
  const int32_t count = std::getenv("LONG_RUNS") ? 1'000 : 20;
  for (int32_t i = 0; i < count; ++i) {
    for (const std::string& hero : heroes) {
      const int32_t slot = int32_t(random() % 4);
      const auto free = service->GetUnequippedGadgets();
      const auto& worn = service->GetGadgetsEquippedByCharacter(hero);
      const auto there = std::ranges::find(worn, slot, &PlayerItemGadget::EquippedSlot);
      const std::string next = free[random() % free.size()]->PlayerItemId;
      if (there == worn.end()) {
        service->Equip(slot, next, hero);
      } else {
        service->Switch(slot, std::string((*there)->PlayerItemId), next);
      }
    }
    ASSERT_TRUE(Fight("campaign")) << i;
    ASSERT_FALSE(Shows("ERROR")) << i;
    ASSERT_TRUE(Leave()) << i;
  }
}

}  // namespace
}  // namespace Quib
