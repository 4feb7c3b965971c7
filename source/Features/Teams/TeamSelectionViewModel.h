#pragma once

#include "engine/render/Texture.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct TeamSelectionContext;

// What the screens for attackers, defenders and saved teams share: whether the team will do, and the way to confirm it.
// The activator that holds them says which one shows.
class TeamSelectionViewModel : public ViewModel {
 public:
  PropertyBinding<bool> CanClick, IsBlockedByMandatoryRule, CanHeal;  // the team may be confirmed, or may not, or heals
  PropertyBinding<std::string> Title, MainDescription;
  PropertyBinding<Engine::Ref<Engine::Texture>> CoverImage;  // of a tournament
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
  void ShowBanner(bool state) { ShowRegionBanner = state; }

 protected:
  virtual void Finish(bool isConfirmed) = 0;  // confirmed: he has been asked, and wants this team

  std::shared_ptr<TeamSelectionContext> _context;  // none: nobody wants a team
  DESCRIBED(TeamSelectionViewModel)
};

}  // namespace Quib
