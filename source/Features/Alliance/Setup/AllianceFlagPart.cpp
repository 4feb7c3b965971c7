/*
 * Keeps a tile for an emblem or a palette in step with its part while the tile is shown. The
 * part's Changed event redraws it, and a click calls the part's Select.
 */
#include "source/Features/Alliance/Setup/AllianceFlagPart.h"

namespace Quib {

DESCRIBE(AllianceSetupFlagViewModel, InitializableViewModel, FlagSource, FlagPalette, FlagSelected, FlagClicked);

std::string AllianceFlagPart::AssetName() const {
  if (Art.Emblem) return Art.Emblem->Name;
  return Art.Palette ? Art.Palette->Name : "";
}

void AllianceSetupFlagViewModel::SetData(const Engine::Any& data) {
  // Has to precede the change of _data, or the former part would go on notifying this tile.
  Listen(false);
  ViewModelOf::SetData(data);
}
void AllianceSetupFlagViewModel::OnShow() {
  ViewModelOf::OnShow();
  Listen(true);
  Show();
}
void AllianceSetupFlagViewModel::OnHide() {
  ViewModelOf::OnHide();
  Listen(false);
  FlagSource = nullptr;
}

void AllianceSetupFlagViewModel::Listen(bool isShown) {
  if (!_data) return;
  // Removing first prevents a double subscription if OnShow runs twice.
  _data->Changed.Remove(Engine::Bind<&AllianceSetupFlagViewModel::Show>(this));
  if (isShown) _data->Changed.Add(Engine::Bind<&AllianceSetupFlagViewModel::Show>(this));
}

void AllianceSetupFlagViewModel::Show() {
  if (!_data) return;
  // A palette shows its own picture and colours; an emblem is shown in the palette chosen at the
  // moment.
  FlagSource = _data->Art.Palette ? _data->Art.Palette->PaletteButtonTexture : _data->Art.Emblem;
  FlagPalette = _data->Art.Palette ? _data->Art.Palette : _data->Palette;
  FlagSelected = _data->IsSelected;
}

void AllianceSetupFlagViewModel::FlagClicked() {
  if (_data) _data->Select();
}

}  // namespace Quib
