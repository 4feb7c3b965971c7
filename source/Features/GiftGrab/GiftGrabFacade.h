#pragma once

#include <optional>

#include "source/Common/Util/PendingCalls.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/GiftGrab/GiftGrabService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class BackButtonFacade;
class GIItemDropEntity;
class GlobalTimeFacade;
class InventoryFacade;
class QuibStateManager;
class ServerCountdown;
struct ActionDialogContext;
struct DataModelUpdated;
struct FeatureUnlockedMessage;
struct GiftGrabCardContext;
struct GIQuantifiedGameItemReference;

// The game of the hidden gifts, for screens: its rules, the player's progress and the runs. Once the player has
// unlocked the game, the facade requests news regularly.
class GiftGrabFacade : public Engine::Object {
 public:
  using Config = std::shared_ptr<GiftGrabConfig>;
  using Status = std::shared_ptr<GiftGrabStatus>;
  using Price = GIQuantifiedGameItemReference;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Done = Engine::Callback<void()>;
  using Entered = GiftGrabService::StatusListener;
  using Failed = GiftGrabService::Failed;  // gets null unless the server has refused the request

  GiftGrabFacade(Engine::Ref<GiftGrabService> giftGrabService, Engine::Ref<QuibStateManager> stateManager,
                 Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                 Engine::Ref<BackButtonFacade> backButtonFacade);

  // ---- What is known; null: nothing yet

  bool FeatureAccessDenied = false;  // the server has refused the player access
  const Config& CurrentConfig() const { return _config; }
  const Status& CurrentStatus() const { return _status; }
  Engine::Event<const Config&> OnGiftGrabConfigUpdated;
  Engine::Event<const Status&> OnGiftGrabPlayerStatusUpdated;    // null: the player has no access
  void SetupTimerForCurrentEvent(ServerCountdown& clock) const;  // the time until the player may play for free again
  void RequestEvaluateGiftGrab(bool isUnrestricted);

  // ---- Entering

  void TryToEnterGiftGrab(Entered entered, Failed failed);  // asks the player first if it costs something
  void RequestEnterGiftGrab(Entered entered, Failed failed);
  std::optional<Price> GetPlayAgainPrice() const;  // amount 0: free; none: not allowed, or not known yet
  // If the player can't pay, these show where to get the item. The way back leads to the game.
  void CallGenericActionDialog(const Price& price, ActionDialogContext dialog);
  void FindResources(const Price& price);

  // ---- A run

  Engine::Event<const GiftGrabCardContext&> OnCardSelected;
  Engine::Event<const GiftGrabHit&> OnGiftGrabHit;  // raised after the caller's own callback
  void InvokeCardSelected(const GiftGrabCardContext& card) { OnCardSelected.Raise(card); }
  void RequestCardHit(int32_t cardPosition, const std::string& instanceId,
                      Engine::Callback<void(const GiftGrabHit&)> hit, Failed failed);
  void RequestRecoverFromBust(const std::string& instanceId, Done recovered, Failed failed);
  void RequestExit(Engine::Callback<void(const Drops&)> ended, Failed failed);

 private:
  bool IsPlaying() const;  // the scene of the game is loaded
  void InviteFromOtherScreen(const std::string&, const std::string& screen, int32_t, const Engine::Any&);
  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandleDataModelUpdated(const DataModelUpdated&);
  void StartRefresh(bool isUnrestricted);
  void Refresh();
  void RequestConfig(bool isUnrestricted, Done callback, Done failed);
  void RefreshStatusAfterRun();
  void ApplyStatus(const Status& status);
  void HandleRefusedStatus(const ServerError* error);
  Failed RefreshAfterFailure(Failed failed);
  void EnterWithKnownStatus(const Entered& entered, const Failed& failed);
  void OpenGame(const Entered& entered, const Failed& failed);
  void ConfirmPlayAgain(const Entered& entered, const Failed& failed);
  void ReturnFromSearch();
  void TryDisplayFirstLoginPopup() const;

  Engine::Ref<GiftGrabService> _giftGrabService;
  Engine::Ref<QuibStateManager> _stateManager;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<BackButtonFacade> _backButtonFacade;
  Config _config;
  Status _status;
  PendingCalls _configCalls;
  std::shared_ptr<TimedExecution> _refresh;  // started when the player has unlocked the game
  ServerAlarm _endOfPeriod;
};

}  // namespace Quib
