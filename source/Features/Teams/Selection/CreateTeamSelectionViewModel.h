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

// The player puts together a team to save, changes one, or looks at a ready-made one and makes it his own.
class CreateTeamSelectionViewModel : public TeamSelectionViewModel, public TeamSavedNotice {
 public:
  PropertyBinding<bool> IsCreateContext, IsEditContext, IsPreviewContext;
  PropertyBinding<bool> CanSave, CanEdit;  // the latter: its name and badge
  PropertyBinding<std::string> TeamIcon;   // the badge, for a TeamBadgeBinding
  PropertyBinding<bool> IsTagIcon;         // it is a character tag's

  // ---- Ready-made teams
  PropertyBinding<std::string> TeamDescription, CertifiedLabel;
  PropertyBinding<Engine::Color> TeamRibbonColor;
  PropertyBinding<bool> IsCertifiedTeam, HasReserveToons;  // it has a badge; more characters than fight
  PropertyBinding<RecyclerContext> ReserveToons;           // those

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

  std::shared_ptr<CreateTeamSelectionContext> _editor;  // the context; null: none has come yet
  Engine::Ref<Engine::SceneObject> _certificatePlace;
  TeamCertificate _certificate;
  DESCRIBED(CreateTeamSelectionViewModel)
};

}  // namespace Quib
