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

// A popup with a crate above the player's banks. The crate leaves for one of them, or opens: then the popup shows nothing
// else until he has seen what was in it.
class CratePopupBaseViewModel : public InitializableViewModel {
 public:
  using Drops = GIItemDropEntity::List;

  PropertyBinding<std::string> TextTopTitle, CrateTier;
  PropertyBinding<std::string> TextTopTimer;
  PropertyBinding<int32_t> TextGems;  // to open it at once
  PropertyBinding<bool> IsLoadingCrate;
  PropertyBinding<bool> CrateInteractable;  // a tap on it explains it
  PropertyBinding<std::vector<std::shared_ptr<BankCardData>>> BanksList;

  PropertyBinding<bool> CrateOpening;  // it stands in the middle, open or about to
  PropertyBinding<std::shared_ptr<AnimatedCollectionContext>> Rewards;
  PropertyBinding<Quib::ScrollRectData> NewestCard;  // where it stands among them
  PropertyBinding<bool> CanCollect;                  // all of them are there
  PropertyBinding<std::string> OpenedTitle;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

  virtual void Close();  // he has seen what was in the crate
  void OnInfoButtonClick();
  bool TryOpenInstantCrate();
  bool OpenCrateFromBank(const std::shared_ptr<GICrate>& crate);
  bool CallCrateToBank();

 protected:
  virtual void SetFields(bool justReceived) = 0;  // the popup, as things are now
  virtual void GenerateBanksList() = 0;
  virtual void HandleLeaving(const UICrateAssignedMessage& message) = 0;
  virtual void HandleRefusal() = 0;  // the server doesn't open the crate

  bool IsIdle() const { return !CrateOpening && !_leaving.IsRunning(); }
  void ShowCurrentCrate(const std::shared_ptr<CrateDataInfo>& crate);  // none: no crate looks for a place
  std::shared_ptr<GICrate> WaitingCrate() const;                       // likewise
  void AskForGems();
  void GenerateBanksList(const std::shared_ptr<GICrate>& crate);
  void CheckCrateDefendersRestrictions();
  void ShowBanks();  // and tells him if nobody is left to defend a crate

  // What it holds comes by a message, unless it is known. A model takes the place of the crate's own.
  struct Opening {
    std::shared_ptr<GICrate> Crate;
    Engine::Ref<Engine::SceneObject> Model;
    std::shared_ptr<const Drops> Holds;
    bool IsOwn = false;  // it looked for a place, or the popup is there for it alone
    bool FliesIn = false, HasWonIt = false;
  };
  void StartOpening(Opening opening);
  void Reveal(const Drops& drops);  // unless it is known already
  bool IsRevealing() const { return _drops != nullptr; }
  void EndOpening();

  std::shared_ptr<CrateDataInfo> _currentCrate;  // that looks for a place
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
  bool _isSkipping = false;
  std::shared_ptr<const Drops> _drops;  // none yet
  Engine::RoutineHandle _opening, _leaving;
  DESCRIBED(CratePopupBaseViewModel)
};

}  // namespace Quib
