#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlag.h"

namespace Quib {

// An emblem or the colours that a flag may have. Its list tells when the choice has changed.
struct AllianceFlagPart {
  std::string Id;
  AllianceFlag Art;                               // has only the one that this stands for
  Engine::Ref<AllianceFlagPaletteAsset> Palette;  // the chosen colours
  bool IsSelected = false;
  Engine::Event<> Changed;
  Engine::Callback<void()> Select;

  std::string AssetName() const;  // "": it can't be had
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
