#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Features/Arena/ArenaTournamentAssets.h"

namespace Quib {

class ArenaTournamentInfo;

// The art of one tournament at a time, for a screen that shows its colours:
//   _art.Load(*_tournament, Engine::Bind(this, [this, wheel = WhileHeld(IsLoadingAsset)](const auto& art) {…}));
class TournamentArt : public Engine::Object {
 public:
  using Arrival = Engine::Callback<void(const ArenaTournamentAssets& art)>;

  // Nobody is told if there is no art, or once another one is asked for; what the callback holds is let go all the same.
  void Load(const ArenaTournamentInfo& tournament, Arrival arrived);
  void Unload();

 private:
  void HandleLoaded(Engine::Ref<ArenaTournamentAssets> art);

  BundleAssetContainer<ArenaTournamentAssets> _container;
  Arrival _arrived;
};

}  // namespace Quib
