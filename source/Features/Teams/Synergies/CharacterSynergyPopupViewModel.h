#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Characters/CharacterDataInfo.h"

namespace Quib {

struct CharacterSynergyEntryContext;
enum class ETeamSelectionKind : int32_t;

// The synergies that a character of the team receives, from other characters and from the mode.
class CharacterSynergyPopupViewModel : public ViewModelOf<CharacterDataInfo> {
 public:
  PropertyBinding<std::string> CharacterName;
  PropertyBinding<std::vector<std::shared_ptr<CharacterSynergyEntryContext>>> Synergies;
  PropertyBinding<ETeamSelectionKind> TeamSelectionKind;  // some modes have an icon
  PropertyBinding<std::string> TotemImage;                // its path; "": the mode has none
  PropertyBinding<Engine::Ref<Engine::Texture>> TotemCoverImage, TotemImageMask;
  PropertyBinding<Engine::Color> CoverColor;

  void OnShow() override;
  void OnHide() override;
  void ClosePopup();

 private:
  void ShowTotem();

  Engine::Ref<ViewModel> _skillOwnerTazoViewModel;  // the portrait of this character
  SharedGuard _art;
  DESCRIBED(CharacterSynergyPopupViewModel)
};

}  // namespace Quib
