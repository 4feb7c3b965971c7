#pragma once

#include <optional>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/TeamCertificate.h"
#include "source/Features/Teams/TeamManageContext.h"

namespace Quib {

class LiveOpsTeam;
struct AnimateReorderMessage;
struct TeamTazoCharacterContext;

// The card of a team, wherever teams are listed: saved ones, ready-made ones, the defenders of a war's node, and the
// empty place for one more. The kind of the team decides what the card shows and what a tap does.
class TeamItemViewModel : public ViewModel {
 public:
  using Tazos = std::vector<std::shared_ptr<TeamTazoCharacterContext>>;

  PropertyBinding<std::string> TeamName, TeamDescription, TeamNumber, TeamMaxPowerValue, TeamSlotsAvailable;
  PropertyBinding<std::string> TeamIcon;  // the badge, for a TeamBadgeBinding
  PropertyBinding<RecyclerContext> CharacterTazos;
  PropertyBinding<bool> EnableHitBox;  // the card itself can be tapped
  PropertyBinding<bool> IsPlayerTeam, IsTagIcon;
  PropertyBinding<bool> IsUpButtonEnabled, IsDownButtonEnabled;
  PropertyBinding<std::string> AnimationTriggerName;  // plays when the card has changed places with its neighbour

  // ---- Ready-made ones
  PropertyBinding<bool> IsCertifiedTeam, HasFeaturedTeam, HasTeamIcon;
  PropertyBinding<std::string> CertifiedLabel, OwnedTotalAmount;
  PropertyBinding<Engine::Ref<Engine::Texture>> FeaturedTeamBanner;
  PropertyBinding<Engine::Ref<Engine::Material>> RibbonMaterial;

  // ---- The place for one more
  PropertyBinding<bool> IsEmptyTeam, ShowCreateTeamText, ShowNewSlotsRibbon;

  // ---- One to choose for a battle
  PropertyBinding<bool> IsSelectButtonEnabled, HasRestriction;
  PropertyBinding<std::string> RestrictionMessage;

  // ---- Defenders
  PropertyBinding<float> GrayChannel;
  PropertyBinding<Engine::Color> LeftBorderColor, ShieldColor;
  PropertyBinding<std::string> NumberOfDefeats;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a Team or a TeamManageContext; nothing: there is no featured team
  void OnShow() override;
  void HandleDestruction() override;

  void OnTeamClicked();
  void OnDeleteTeamButtonClicked();
  void OnReorderUp();
  void OnReorderDown();

 private:
  struct Kind;
  static const Kind Saved, Managed, Restricted, ReadyMade, Featured, Empty, EmptyPost, Defenders;
  const Kind& FindKind() const;

  void ShowSaved();
  void ShowManaged();
  void ShowRestricted();
  void ShowReadyMade();
  void ShowFeatured();
  void ShowEmpty();
  void ShowDefenders();
  void ShowEmptyPost();
  void ShowRow();
  void ShowBadge();
  void ShowLiveOps(const LiveOpsTeam& team);
  void ShowTazos(Tazos tazos);
  Tazos ListDefenders() const;

  void EditTeam();
  void EditManagedTeam();
  void LoadTeam();
  void CreateTeam();
  void AddDefenders();
  void EditDefenders();
  void DeleteManaged();
  void DeleteRestricted();
  void DeleteDefenders();

  void ApplyBanner(const AssetHandleRef& handle);
  void ForgetPictures();
  void HandleReorder(const AnimateReorderMessage& message);
  void Reorder(bool moveUp);

  std::shared_ptr<Team> _team;            // null: there is no featured team
  std::optional<TeamManageContext> _row;  // only in a list where teams are managed
  const Kind* _kind;
  Engine::Ref<Engine::SceneObject> CertifiedBadgeTransform;  // the parent of a ready-made team's badge
  TeamCertificate _certificate;
  AssetHandleRef _picture;  // only of the featured team
  DESCRIBED(TeamItemViewModel)
};

}  // namespace Quib
