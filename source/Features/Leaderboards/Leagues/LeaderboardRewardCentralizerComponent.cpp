#include "source/Features/Leaderboards/Leagues/LeaderboardRewardCentralizerComponent.h"

#include "source/Features/Leaderboards/Leagues/LeaderboardRewardsItemViewModel.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

DESCRIBE(LeaderboardRewardCentralizerComponent, Engine::UiComponent);

void LeaderboardRewardCentralizerComponent::HandleEnable() { StartRoutine(ShowOwnCard()); }

Engine::Routine LeaderboardRewardCentralizerComponent::ShowOwnCard() {
  co_await Engine::EndOfFrame();  // the list makes its cards
  co_await Engine::EndOfFrame();  // and lays them out
  const auto strip = Owner().Find<Engine::ScrollView>();
  const auto cards = Owner().FindAllBelow<LeaderboardRewardsItemViewModel>();
  const auto own = std::ranges::find_if(cards, [](const auto* card) { return card->IsHighlightedBinding.Value(); });
  if (!strip || !strip->Content || own == cards.end()) co_return;
  const float width = GetRect().Size().X, hidden = strip->Content->Size().X - width;
  const float place = (*own)->Owner().LocalPosition().X - strip->Content->Local().X - width / 2;
  strip->SetPlace({hidden > 0 ? std::clamp(place / hidden, 0.0f, 1.0f) : 0, strip->Place().Y});
}

}  // namespace Quib
