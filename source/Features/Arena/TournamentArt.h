#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Features/Arena/ArenaTournamentAssets.h"

namespace Quib {

class ArenaTournamentInfo;

// Holds the art of one tournament at a time, for a screen that shows its colours:
//   _art.Load(*_tournament, Engine::Bind(this, [this, wheel = GuardFlag(IsLoadingAsset)](const auto& art) {…}));
class TournamentArt : public Engine::Object {
 public:
  using Arrival = Engine::Callback<void(const ArenaTournamentAssets& art)>;

  // `arrived` isn't called if there is no art, or if other art was requested meanwhile. Its captures are released in
  // any case.
  void Load(const ArenaTournamentInfo& tournament, Arrival arrived);
  void Unload();

 private:
  void HandleLoaded(Engine::Ref<ArenaTournamentAssets> art);

  BundleAssetContainer<ArenaTournamentAssets> _container;
  Arrival _arrived;
};

}  // namespace Quib
