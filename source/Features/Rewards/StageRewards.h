#pragma once

#include <set>

#include "engine/core/Routine.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Features/Rewards/RewardInfoListHelper.h"

namespace Quib {

class RewardsFacade;

// The possible rewards of the stages on a screen, for all modes. Rewards are identified by their hashes. If the server
// refuses a request, it is repeated as long as a card is shown.
class StageRewards : public Engine::Object {
 public:
  StageRewards(Engine::Ref<RewardsFacade> rewardsFacade, Engine::Ref<RewardInjection> rewardInjection);

  void Request(const std::vector<std::string>& hashes);  // called by the screen, for all its stages at once
  // Called by a card. Returns nothing until the response has arrived, and an empty list if there are no rewards or they
  // can't be loaded.
  std::optional<RewardHelper::Drops> Find(const std::string& hash, bool isOpen, bool mergesSame) const;
  // The same with the chance of each entry. The list is null if there are no rewards or they can't be loaded.
  std::optional<RewardInfoListHelper::RewardList> FindList(const std::string& hash) const;
  Engine::Event<> OnChanged;

 private:
  void EndRequest(const std::vector<std::string>& hashes);
  void HandleRefused(const std::vector<std::string>& hashes);
  void Retry();

  Engine::Ref<RewardsFacade> _rewardsFacade;
  RewardInfoListHelper _known;
  std::multiset<std::string> _requested;  // requested, without a response yet
  std::set<std::string> _refused;         // refused the last time
  FibonacciBackoff _secondsToNextTry;
  Engine::RoutineHandle _retryRoutine;
};

}  // namespace Quib
