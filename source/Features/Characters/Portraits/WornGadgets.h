#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

class GICharacterAttributeData;
struct GadgetSetUIData;
struct IAssetHandle;

// The badge of a portrait that tells what its character wears, as long as the switch in the top bar is on. For view
// models to derive from; they list these bindings as theirs.
struct WornGadgets {
  PropertyBinding<bool> GadgetSetToggleState;  // the switch
  PropertyBinding<bool> ShowGadgetSetIcon, ShowMinGadgetLevel;
  PropertyBinding<bool> ShowGadgetSlot;  // an empty place: he wears too little for an icon
  PropertyBinding<int32_t> MinGadgetLevelValue;
  PropertyBinding<Engine::Ref<Engine::Sprite>> GadgetSetSprite;

 protected:
  WornGadgets() = default;
  WornGadgets(const WornGadgets&) = delete;
  ~WornGadgets();

  void ShowGadgets(const std::string& characterId, bool hasSlot = true);             // the player's
  void ShowGadgets(const GICharacterAttributeData& opponent, bool hasSlot = false);  // what he brings into a battle
  void HideGadgets();                                                                // with the screen, too

 private:
  void Show(const GadgetSetUIData& worn, bool hasSlot);
  void ShowIcon(const std::string& path);  // "": none

  std::string _iconPath;
  std::shared_ptr<IAssetHandle> _icon;
  NewestAnswer _newestIcon;
  Engine::Callback<void(bool)> _toggleListener;
};

}  // namespace Quib
