#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Features/BattleModes/StageRestrictions.h"

namespace Quib {

class ArenaTournamentInfo;
struct AssignConfirmationMessage;
struct TeamSelectionContext;

// What the screens for attackers, defenders and saved teams share: whether the team will do, and the way to confirm it.
// The activator that holds them says which one shows.
class TeamSelectionViewModel : public ViewModel {
 public:
  PropertyBinding<bool> CanClick, IsBlockedByMandatoryRule, CanHeal;  // the team may be confirmed, or may not, or heals
  PropertyBinding<std::string> Title, MainDescription;                // the latter: a key, or a text
  PropertyBinding<std::string> StillMissing;                          // how many more heroes it needs; "": none
  PropertyBinding<std::vector<GISlotRuleLocalization>> SlotRules;     // whom the team has room for
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;           // of a tournament
  PropertyBinding<Engine::Color> CoverColor;
  PropertyBinding<bool> HasTotem, IsLoadingTotemImage, ShowRegionBanner;
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemImage, TotemImageMask;

  // In this order, the last three at each show. Whoever overrides them calls them.
  virtual void InitializeScreen();
  virtual void SetScreenData(const Engine::Any& data);  // a std::shared_ptr<TeamSelectionContext>
  virtual void OnScreenShow();
  virtual void OnScreenHide();

  void FinishSelection();  // by the button; once the frame has ended
  void OpenCharacterSelectionPopup();
  void OpenCharacterHealPopup();
  void ShowBanner(bool state);

 protected:
  virtual void Finish(bool isConfirmed) = 0;  // confirmed: he has been asked, and wants this team
  // For a battle: false while the team won't do, or has been sent off already.
  bool MayFight() const { return CanClick && !IsBlockedByMandatoryRule; }
  bool AsksFirst(bool isConfirmed) const;  // there is room for others: the player is asked, and may come back confirmed
  void UpdateSelectionBindings();

  // ---- Pictures. One that can't be had is missed by nobody
  void ShowTournament(const ArenaTournamentInfo& tournament);  // its colours, and its totem
  virtual void HandleTournament(const ArenaTournamentAssets& art);
  void ShowTotem(const std::string& imagePath);

  std::shared_ptr<TeamSelectionContext> _context;  // none: nobody wants a team

 private:
  template <class F>
  void ForEachListener(F change);
  void UpdateTower();
  void HoldTopBar();
  void HandleConfirmation(const AssignConfirmationMessage&);

  TournamentArt _art;
  BundleAssetContainer<Engine::Texture> _totem;
  std::string _totemImageId;  // of the tournament
  Held _topBar;
  DESCRIBED(TeamSelectionViewModel)
};

}  // namespace Quib
