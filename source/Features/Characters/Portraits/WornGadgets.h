#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

class GICharacterAttributeData;
struct GadgetSetUIData;
struct IAssetHandle;

// The badge on a portrait that shows the character's gadgets while the switch in the top bar is on. View models derive
// from it and list these bindings as their own.
struct WornGadgets {
  PropertyBinding<bool> GadgetSetToggleState;  // the switch in the top bar
  PropertyBinding<bool> ShowGadgetSetIcon, ShowMinGadgetLevel;
  PropertyBinding<bool> ShowGadgetSlot;  // shows an empty place, for too few gadgets for an icon
  PropertyBinding<int32_t> MinGadgetLevelValue;
  PropertyBinding<Engine::Ref<Engine::Sprite>> GadgetSetSprite;

 protected:
  WornGadgets() = default;
  WornGadgets(const WornGadgets&) = delete;
  ~WornGadgets();

  void ShowGadgets(const std::string& characterId, bool hasSlot = true);             // of the player's character
  void ShowGadgets(const GICharacterAttributeData& opponent, bool hasSlot = false);  // of a character in a battle
  void HideGadgets();  // call it when the screen hides, too

 private:
  void Show(const GadgetSetUIData& worn, bool hasSlot);
  void ShowIcon(const std::string& path);  // "" if there is none

  std::string _iconPath;
  std::shared_ptr<IAssetHandle> _icon;
  LatestResponse _newestIcon;
  Engine::Callback<void(bool)> _toggleListener;
};

}  // namespace Quib
