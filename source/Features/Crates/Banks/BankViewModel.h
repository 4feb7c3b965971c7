#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

class BankDataInfo;
class CrateDataInfo;
class GICrate;
class GIModel;
class MatchmakingEntry;
struct AssignCrateMessage;
struct BankStolenCrateEntryResult;
struct CrateContestStateChangedMessage;
struct InventoryItemsMessage;

// The card of a bank: its crate, who defends it or has stolen it, and what the player can do. The bank is the player's
// own, or that of a target for a raid.
class BankViewModel : public InitializableViewModel {
 public:
  using Defenders = std::vector<std::shared_ptr<GICharacterAttributeData>>;

  // ---- The bank

  PropertyBinding<std::string> TextBankName, GameItemName;
  PropertyBinding<std::string> BankAvailability;                // a text's key
  PropertyBinding<std::string> RegionName, RegionNameAndLevel;  // of a bank that the player doesn't have yet
  PropertyBinding<int32_t> RequiredPlayerLevel;
  PropertyBinding<int32_t> BankStatus;  // a BankSlotStatus; None while the card is being filled
  PropertyBinding<bool> BankSlotFree, BankUnderAtack, BankHasDefenders, BankCrateStoled;
  PropertyBinding<Defenders> DefenderList;
  PropertyBinding<int32_t> TextTotalDefense;

  // ---- Its crate

  PropertyBinding<std::shared_ptr<GIModel>> CrateIcon;
  PropertyBinding<std::string> CrateTier;                 // a text's key
  PropertyBinding<std::string> TextTimer, TextTotalTime;  // until the crate is ready: now, and when the card was filled
  PropertyBinding<bool> IsTimerActive;
  PropertyBinding<int32_t> TextGems;  // to open it at once

  // ---- The other player of a theft

  PropertyBinding<std::string> RevengeOpponentName, RevengeOpponentTitle;
  PropertyBinding<int32_t> RevengeOpponentLevel, RevengeOpponentTrophies;
  PropertyBinding<bool> HasTitle, IsLoadingData, IsOpponentInfoCached;

  // ---- The player's options

  PropertyBinding<int32_t> Offer;  // an ECrateOffer
  PropertyBinding<bool> OpemButtonAvailable, OpenButtonInteract, InstantOpenButtonInteract;
  PropertyBinding<bool> AssignButtonActive, AssignButtonInteract;
  PropertyBinding<bool> AttackButtonInteract, RevengeButtonInteract;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a BankDataInfo or a MatchmakingEntry; neither: the selected bank
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

  virtual void OnInfoButtonClick() {}
  virtual void OpenCrateCommand();
  virtual void OpenInstantCrateCommand();  // asks before gems are spent
  virtual bool OpenCrate() { return Open(false); }
  virtual bool OpenInstantCrate() { return Open(true); }
  virtual void Revenge();
  virtual void Attack();
  virtual void AssignCrate();
  virtual void OnPlayerNamePressed();
  void SpinNow();

 protected:
  void ShowKind(const std::shared_ptr<GICrate>& crate);  // null: there is no crate
  void UpdateData();
  bool Open(bool instantOpen);  // false: no request was sent; throws if there is no crate
  void ShowInfo();              // explains the crate, and offers the ways to open it

  std::shared_ptr<BankDataInfo> _bank;                  // none: the card shows a target
  std::shared_ptr<MatchmakingEntry> _matchmakingEntry;  // none: the card shows the player's own bank
  std::shared_ptr<CrateDataInfo> _crateDataInfo;        // none: the bank is empty

 private:
  void ShowLocked();
  void ShowTarget();
  void ShowBank();
  void ShowStatus();
  void ShowCrate();
  void ShowTime(int32_t secondsLeft, const std::string& textWhenReady);
  void ShowDefenders(Defenders defenders);

  void RequestOpponent();
  void ApplyOpponent(const BankStolenCrateEntryResult& result);
  void ShowOpponent(const BankStolenCrateEntryResult& opponent);

  void HandleAssigned(const AssignCrateMessage& message);
  void HandleContest(const CrateContestStateChangedMessage& message);
  void HandleItems(const InventoryItemsMessage& message);

  bool _ignoreSameDefendersCheck = false;
  bool _isBeingFilled = false;   // when it was shown last
  int32_t _shownSeconds = 0;     // until the crate is ready; 0: the time isn't counted
  bool _isThiefUnknown = false;  // requested only once each time that the card is shown
  std::string _thiefId;
  LatestResponse _opponent;
  DESCRIBED(BankViewModel)
};

}  // namespace Quib
