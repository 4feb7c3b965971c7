#include "source/Features/Arena/TournamentArt.h"

#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void TournamentArt::Load(const ArenaTournamentInfo& tournament, Arrival arrived) {
  Unload();
  _arrived = std::move(arrived);
  _container.OnAssetLoaded = Engine::Bind<&TournamentArt::HandleLoaded>(this);
  _container.Load(tournament.GetTournamentAssetPath(*The<AssetFacade>()));
}

void TournamentArt::Unload() {
  _container.Unload();
  _arrived = nullptr;
}

void TournamentArt::HandleLoaded(Engine::Ref<ArenaTournamentAssets> art) {
  const Arrival arrived = std::exchange(_arrived, nullptr);
  if (art) arrived(*art);
}

}  // namespace Quib
