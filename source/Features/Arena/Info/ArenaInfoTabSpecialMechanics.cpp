#include "source/Features/Arena/Info/ArenaInfoTabSpecialMechanics.h"

#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaInfoTabSpecialMechanics, ArenaInfoTab, IsLoadingTotemImage, HasSkills, BattleMechanics, TotemImage);

void ArenaInfoTabSpecialMechanics::ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  const auto totem = tournament->ArenaSpecialMechanicsTotem;
  if (!totem) return;
  HasSkills = !totem->BattleMechanics.empty();
  BattleMechanics = totem->BattleMechanics;
  const std::string path = The<AssetFacade>()->GetAssetEnginePath(totem->TotemImageId);
  IsLoadingTotemImage = !path.empty();
  if (path.empty()) return;
  _image.OnAssetLoaded = Engine::Bind<&ArenaInfoTabSpecialMechanics::HandleImageLoaded>(this);
  _image.Load(path);
}

void ArenaInfoTabSpecialMechanics::HandleImageLoaded(Engine::Ref<Engine::Texture> image) {
  IsLoadingTotemImage = false;
  TotemImage = image;
}

void ArenaInfoTabSpecialMechanics::OnDismiss() {
  HasSkills = IsLoadingTotemImage = false;
  BattleMechanics.Clear();
  TotemImage = nullptr;
  _image.Unload();
}

}  // namespace Quib
