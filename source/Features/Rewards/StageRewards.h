#pragma once

#include <set>

#include "engine/core/Routine.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Features/Rewards/RewardInfoListHelper.h"

namespace Quib {

class RewardsFacade;

// What the stages on a screen may bring, whatever their mode. Rewards are named by their hashes. If the server refuses
// a question, it is asked again as long as a card is shown.
class StageRewards : public Engine::Object {
 public:
  StageRewards(Engine::Ref<RewardsFacade> rewardsFacade, Engine::Ref<RewardInjection> rewardInjection);

  void Ask(const std::vector<std::string>& hashes);  // called by the screen, for all its stages at once
  // Called by a card. None: the answer is on its way. Empty: there are no rewards, or they can't be had.
  std::optional<RewardHelper::Drops> Find(const std::string& hash, bool isOpen, bool mergesSame) const;
  // The same with the chance of each entry. Null: there are no rewards, or they can't be had.
  std::optional<RewardInfoListHelper::RewardList> FindList(const std::string& hash) const;
  Engine::Event<> OnChanged;

 private:
  void HandleAnswered(const std::vector<std::string>& hashes);
  void HandleRefused(const std::vector<std::string>& hashes);
  void AskAgain();

  Engine::Ref<RewardsFacade> _rewardsFacade;
  RewardInfoListHelper _known;
  std::multiset<std::string> _asked;  // not answered yet
  std::set<std::string> _refused;     // refused the last time
  FibonacciBackoff _secondsToNextTry;
  Engine::RoutineHandle _asksLater;
};

}  // namespace Quib
