#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/Info/ArenaInfoTab.h"

namespace Quib {

// The special rules that a tournament's totem adds to its battles.
class ArenaInfoTabSpecialMechanics : public ArenaInfoTab {
 public:
  PropertyBinding<bool> IsLoadingTotemImage, HasSkills;
  PropertyBinding<std::vector<ArenaBattleMechanic>> BattleMechanics;
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage;

  int32_t GetTabId() const override { return int32_t(EArenaInfoPopupTab::SpecialMechanics); }
  void OnDismiss() override;

 protected:
  void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) override;

 private:
  void HandleImageLoaded(Engine::Ref<Engine::Texture> image);

  BundleAssetContainer<Engine::Texture> _image;
  DESCRIBED(ArenaInfoTabSpecialMechanics)
};

}  // namespace Quib
