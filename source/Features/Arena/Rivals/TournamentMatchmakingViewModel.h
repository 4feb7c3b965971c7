#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

enum class ETournamentUpdateType : int32_t;

// The opponents whom the player may fight in a tournament, the weakest first. Finished battles come last.
class TournamentMatchmakingViewModel : public ViewModelOf<ArenaTournamentInfo>, public ICharacterTagger {
 public:
  PropertyBinding<std::vector<TournamentMatchmakingItemContext>> Competitors;
  PropertyBinding<std::string> BattlesFought, Timer;
  PropertyBinding<bool> IsLoading;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  void OnShow() override;
  void OnHide() override;
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

 private:
  void OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament, ETournamentUpdateType);
  void UpdateBindings();
  void SetCompetitors();
  void OnTimerEnded();

  std::vector<std::string> _taggedCharacterIds;
  ServerCountdown _clock{Timer, Engine::Bind<&TournamentMatchmakingViewModel::OnTimerEnded>(this)};
  DESCRIBED(TournamentMatchmakingViewModel)
};

}  // namespace Quib
