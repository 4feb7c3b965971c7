#pragma once

#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Features/Crates/Banks/CratePopupItemViewModel.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class CrateFigure;
struct RewardDropMessage;
struct RewardScreenBackgroundClickMessage;

// A popup with a crate above the player's banks. The crate is assigned to a bank, or opens: then the popup shows
// nothing else until the player has seen the contents.
class CratePopupBaseViewModel : public InitializableViewModel {
 public:
  using Drops = GIItemDropEntity::List;

  PropertyBinding<std::string> TextTopTitle, CrateTier;
  PropertyBinding<std::string> TextTopTimer;
  PropertyBinding<bool> OpensForGems;  // it can be opened at once
  PropertyBinding<int32_t> TextGems;   // what that costs
  PropertyBinding<bool> IsLoadingCrate;
  PropertyBinding<bool> CrateInteractable;  // a tap on the crate explains it
  PropertyBinding<std::vector<std::shared_ptr<BankCardData>>> BanksList;

  PropertyBinding<bool> CrateOpening;  // the crate stands in the middle, open or about to open
  PropertyBinding<std::shared_ptr<AnimatedCollectionContext>> Rewards;
  PropertyBinding<Quib::ScrollRectData> NewestCard;  // the newest reward's place in their list
  PropertyBinding<bool> CanCollect;                  // all rewards are shown
  PropertyBinding<std::string> OpenedTitle;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

  virtual void Close();  // the player has seen the contents
  void OnInfoButtonClick();
  bool TryOpenInstantCrate();
  bool OpenCrateFromBank(const std::shared_ptr<GICrate>& crate);
  bool CallCrateToBank();

 protected:
  virtual void SetFields(bool justReceived) = 0;  // refills the popup
  virtual void GenerateBanksList() = 0;
  virtual void HandleLeaving(const UICrateAssignedMessage& message) = 0;
  virtual void HandleRefusal() = 0;  // called when the server refuses to open the crate

  bool IsIdle() const { return !CrateOpening && !_leaving.IsRunning(); }
  void ShowCurrentCrate(const std::shared_ptr<CrateDataInfo>& crate);  // none: no crate needs a place
  std::shared_ptr<GICrate> WaitingCrate() const;                       // none: no crate needs a place
  void ConfirmGems();
  void GenerateBanksList(const std::shared_ptr<GICrate>& crate);
  void CheckCrateDefendersRestrictions();
  void ShowBanks();  // informs the player if too few suitable characters are left to defend a crate

  // The contents come with a RewardDropMessage, unless `Holds` has them. `Model` replaces the crate's own model.
  struct Opening {
    std::shared_ptr<GICrate> Crate;
    Engine::Ref<Engine::SceneObject> Model;
    std::shared_ptr<const Drops> Holds;
    bool IsOwn = false;  // not a crate of a bank: the one on top, or the only one of the popup
    bool FliesIn = false, HasWonIt = false;
  };
  void StartOpening(Opening opening);
  void Reveal(const Drops& drops);  // ignored if the contents are already known
  bool IsRevealing() const { return _drops != nullptr; }
  void EndOpening();

  std::shared_ptr<CrateDataInfo> _currentCrate;  // the one that needs a place
  Engine::Ref<CrateFigure> _crate, _openedCrate;
  bool _isOwnCrateOpening = false;

 private:
  Engine::Routine ShowOpening(Opening opening);
  void ShowRewards(const Drops& drops);
  void HandleAllThere() { CanCollect = true; }
  Engine::Routine LeaveForBank();
  void HandleDrops(const RewardDropMessage& message);
  void HandleOpened(bool isSuccess);
  void HandleBackgroundClick(const RewardScreenBackgroundClickMessage& message);

  bool _playerHasCrateDefendersRequired = true;
  bool _isSkipping = false;             // all rewards are to show at once
  std::shared_ptr<const Drops> _drops;  // null until the contents are known
  Engine::RoutineHandle _opening, _leaving;
  DESCRIBED(CratePopupBaseViewModel)
};

}  // namespace Quib
