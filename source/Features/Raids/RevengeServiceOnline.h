#pragma once

#include <map>

#include "engine/core/Routine.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Crates/IRevengeService.h"

namespace Quib {

namespace Client {
struct TGetStolenCrateHistoryResponse;
}
class InventoryService;
class MatchmakingServiceOnline;
class PlayerItem;
class PlayerItemCrate;
struct CrateContestantInfo;
enum class ECrateContestState : int32_t;
enum class ECrateState : int32_t;

class RevengeServiceOnline : public IRevengeService {
 public:
  RevengeServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                       Engine::Ref<MatchmakingServiceOnline> matchmakingService);
  void Initialize() override;
  void AfterInitialize() override;

  void GetBankStolenCrateEntry(BankSlotStatus bankSlotStatus, const std::string& playerId, const std::string& bankId,
                               ResultCallback callback, FailureListener failed) override;
  void RequestCratesList() override;
  void GetRevengeList() override;

 private:
  struct CrateStateHolder {  // the state of a crate, as last announced to the screens
    std::string LocalBankId, OwnerId;
    ECrateState CrateState{};
    ECrateContestState ContestState{};  // Unknown: the server has stopped listing it

    bool IsDifferentFrom(const PlayerItemCrate& crate) const;
    void Update(const PlayerItemCrate& crate);
  };
  using Items = std::vector<std::shared_ptr<PlayerItem>>;

  Engine::Routine ApplyHistory(Client::TGetStolenCrateHistoryResponse response);
  void UpdateCrateState(const Items& items);
  void Invalidate(const std::string& crateId, CrateStateHolder& holder);

  std::map<std::string, CrateStateHolder> _crateState;  // by the player's item
  PendingCalls _requesting;
  double _lastRequest = 0;  // seconds of real time
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<MatchmakingServiceOnline> _matchmakingService;
};

}  // namespace Quib
