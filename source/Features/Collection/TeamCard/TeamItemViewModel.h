#pragma once

#include <optional>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/TeamCertificate.h"
#include "source/Features/Teams/TeamManageContext.h"

namespace Quib {

class AllianceWarsNodeTeam;
class CharacterDataInfo;
class GICharacterAttributeData;
class LiveOpsTeam;
struct AnimateReorderMessage;
struct TeamTazoCharacterContext;

// The card of a team, wherever teams are listed: saved ones, ready-made ones, the defenders of a war's node, the place
// for one more. What it is given decides what it shows and what a tap does.
class TeamItemViewModel : public ViewModel {
 public:
  using Tazos = std::vector<std::shared_ptr<TeamTazoCharacterContext>>;

  PropertyBinding<std::string> TeamName, TeamDescription, TeamNumber, TeamMaxPowerValue, TeamSlotsAvailable;
  PropertyBinding<std::string> TeamIcon;  // the badge, for a TeamBadgeBinding
  PropertyBinding<RecyclerContext> CharacterTazos;
  PropertyBinding<bool> EnableHitBox;  // the card itself can be tapped
  PropertyBinding<bool> IsPlayerTeam, IsTagIcon;
  PropertyBinding<bool> IsUpButtonEnabled, IsDownButtonEnabled;
  PropertyBinding<std::string> AnimationTriggerName;  // it has changed places with its neighbour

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
  void SetData(const Engine::Any& data) override;  // a Team or a TeamManageContext; none: no team is featured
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

  void TakeBanner(const AssetHandleRef& handle);
  void ForgetPictures();
  void HandleReorder(const AnimateReorderMessage& message);
  void Reorder(bool moveUp);

  std::shared_ptr<Team> _team;            // null: no team is featured
  std::optional<TeamManageContext> _row;  // in a list where teams are managed
  const Kind* _kind;
  Engine::Ref<Engine::SceneObject> CertifiedBadgeTransform;  // under which a ready-made team's badge is placed
  TeamCertificate _certificate;
  AssetHandleRef _picture;  // the art of the featured one
  DESCRIBED(TeamItemViewModel)
};

}  // namespace Quib
