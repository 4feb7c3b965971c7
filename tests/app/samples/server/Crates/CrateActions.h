#pragma once

#include <random>

#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "tests/support/StartedGame.h"

// Actions of a player with crates and wheels.
namespace Quib {

template <class T>
Engine::Ref<T> Find() {
  return PlayedGame::Locator().Resolve<T>();
}
inline std::shared_ptr<BankDataInfo> Bank() { return Find<BankFacade>()->GetSelectedBank(); }

using Crate = std::shared_ptr<CrateDataInfo>;

inline void PutInBank(const Crate& crate) {
  if (Bank()->Status() != BankSlotStatus::Available) return;
  const auto characters = Find<CharacterFacade>();
  Bank()->AssignCrate(*crate, {characters->GetCharacterByGameItemId("chief")->GetPlayerAttributes(),
                               characters->GetCharacterByGameItemId("judge")->GetPlayerAttributes()});
}
inline void Discard(const Crate& crate) { Find<CrateFacade>()->DiscardCrate(crate->PlayerItemId(), false); }

inline void WithSomeCrate(std::mt19937& random, bool isInBank, void (*act)(const Crate& crate)) {
  auto crates = Find<CrateFacade>()->GetAllCrates();
  std::erase_if(crates, [&](const Crate& crate) { return (crate->State() != ECrateState::Unassigned) != isInBank; });
  if (!crates.empty()) act(crates[random() % crates.size()]);
}
inline void Spin(size_t button) {
  const auto wheels = Find<GachaFacade>();
  const auto buttons = wheels->GetButtons(*wheels->CurrentGacha());
  if (!buttons[button].IsAdButton) return void(wheels->OpenGacha(buttons[button]));
  wheels->OpenAdsGacha(AdvertisementManager::GachaExtras(wheels->CurrentGacha()->Id(), buttons[button].ButtonId,
                                                         buttons[button].RecipeId),
                       buttons[button]);
}
inline void ClaimStars() {
  const auto stars = Find<SoloStarCrateFacade>();
  const auto known = stars->CurrentSoloStarCrateInfo();
  // The card also requests them again when the day is over.
  if (!known || known->GetTimeToResetSoloStarCrateInSeconds() <= 0) return stars->GetSoloStarCrateInfo();
  if (known->CurrentState() != ESoloStarCrateFeatureState::ReadyToOpen) return;
  stars->ClaimSoloStarCrate(known->GetCurrentTier()->TierId, {}, {});
}

inline constexpr std::pair<const char*, void (*)(std::mt19937&)> CrateActions[] = {
    {"assigns ", [](auto& random) { WithSomeCrate(random, false, &PutInBank); }},
    {"discards ", [](auto& random) { WithSomeCrate(random, false, &Discard); }},
    {"opens ",
     [](auto& random) {
       WithSomeCrate(random, true, [](const Crate& crate) {
         if (crate->TimeToOpenInSeconds() == 0) crate->OpenCrate(false);
       });
     }},
    {"pays ",
     [](auto& random) { WithSomeCrate(random, random() % 2, [](const Crate& crate) { crate->OpenCrate(true); }); }},
    {"spins ", [](auto& random) { Spin(random() % 3); }},
    {"claims ", [](auto&) { ClaimStars(); }}};

}  // namespace Quib
