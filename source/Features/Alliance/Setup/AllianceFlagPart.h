#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlag.h"

namespace Quib {

// An emblem or a palette that the player can choose for a flag. `Changed` notifies its row of a new choice.
struct AllianceFlagPart {
  std::string Id;
  AllianceFlag Art;                               // only the emblem or only the palette is loaded
  Engine::Ref<AllianceFlagPaletteAsset> Palette;  // the chosen palette, used to show an emblem
  bool IsSelected = false;
  Engine::Event<> Changed;
  Engine::Callback<void()> Select;

  std::string AssetName() const;  // "": it couldn't be loaded
};

class AllianceSetupFlagViewModel : public ViewModelOf<AllianceFlagPart> {
 public:
  PropertyBinding<Engine::Ref<Engine::Texture>> FlagSource;  // the emblem, or a picture of the colours
  PropertyBinding<Engine::Ref<AllianceFlagPaletteAsset>> FlagPalette;
  PropertyBinding<bool> FlagSelected;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void FlagClicked();

 private:
  void Listen(bool isShown);
  void Show();
  DESCRIBED(AllianceSetupFlagViewModel)
};

}  // namespace Quib
