#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Features/Teams/Selection/TeamSavedNotice.h"
#include "source/Features/Teams/Selection/TeamSelectionViewModel.h"
#include "source/Features/Teams/TeamCertificate.h"

namespace Quib {

class LiveOpsTeam;
class Team;
struct CreateTeamSelectionContext;
enum class ECreateTeamSelectionContextType : int32_t;

// The screen on which the player creates a team to save, changes one, or looks at a ready-made one and copies it.
class CreateTeamSelectionViewModel : public TeamSelectionViewModel, public TeamSavedNotice {
 public:
  PropertyBinding<bool> IsCreateContext, IsEditContext, IsPreviewContext;
  PropertyBinding<bool> CanSave, CanEdit;  // CanEdit: the name and the badge can be changed
  PropertyBinding<std::string> TeamIcon;   // the badge, for a TeamBadgeBinding
  PropertyBinding<bool> IsTagIcon;         // the badge is the icon of a character tag

  // ---- Ready-made teams
  PropertyBinding<std::string> TeamDescription, CertifiedLabel;
  PropertyBinding<Engine::Color> TeamRibbonColor;
  // IsCertifiedTeam: the team has a badge; HasReserveToons: it has more characters than can fight.
  PropertyBinding<bool> IsCertifiedTeam, HasReserveToons;
  PropertyBinding<RecyclerContext> ReserveToons;  // the characters beyond those who fight

  void SetScreenData(const Engine::Any& data) override;
  void OnScreenShow() override;
  void OnScreenHide() override;
  void OnEditButtonPressed();
  void OnDeleteButtonPressed();

 protected:
  void Finish(bool isConfirmed) override;

 private:
  using Type = ECreateTeamSelectionContextType;

  void SetupContext();
  void ShowReadyMade(const LiveOpsTeam& team);
  void ShowReserve(const LiveOpsTeam& team);
  void UpdateBadge();
  void UpdateTeam();
  void HandleTeams(const std::vector<std::shared_ptr<Team>>& teams);
  void HandleSaved();

  std::shared_ptr<CreateTeamSelectionContext> _editor;  // the screen's context; null: none has been set yet
  Engine::Ref<Engine::SceneObject> _certificatePlace;
  TeamCertificate _certificate;
  DESCRIBED(CreateTeamSelectionViewModel)
};

}  // namespace Quib
