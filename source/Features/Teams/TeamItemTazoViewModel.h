#pragma once

#include "engine/render/Texture.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"

namespace Quib {

class GICharacter;
struct GadgetSetUIData;
struct IAssetHandle;

// The portrait of a team's character. What it tells depends on whose team it is, and what that is for.
class TeamItemTazoViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsLegendary, IsFinalTeam, Unlocked, IsAlive, HealthBarActive, IsComingSoon;
  PropertyBinding<int32_t> Level;
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<Indexed2DValue> TazoIndex;
  PropertyBinding<float> HealthBar;  // from 0 to 1
  PropertyBinding<bool> GadgetSetToggleState, ShowGadgetSetIcon, ShowMinGadgetLevel;
  PropertyBinding<Engine::Ref<Engine::Sprite>> GadgetSetSprite;
  PropertyBinding<int32_t> MinGadgetLevelValue;

  void SetData(const Engine::Any& data) override;  // a TeamTazoCharacterContext
  void OnShow() override;
  void HandleDisable() override;
  void OnTazoClicked();

 private:
  void Show(const LiveOpsTeamTazoCharacterContext& context);
  void Show(const RestrictedTeamTazoCharacterContext& context);
  void Show(const AllianceWarsTeamTazoCharacterContext& context);
  void ShowCharacter();
  void ShowProgress();
  GadgetSetUIData GetGadgetSetUIData() const;
  void ShowGadgets();
  void HideGadgets();
  void OnGadgetSetLoaded(const std::shared_ptr<IAssetHandle>& handle);

  Engine::Any _data;
  const TeamTazoCharacterContext* _context = nullptr;  // in it; null: nobody is shown
  std::shared_ptr<IAssetHandle> _gadgetSetIcon;
  bool _followsToggle = false;  // of the top bar
  DESCRIBED(TeamItemTazoViewModel)
};

}  // namespace Quib
