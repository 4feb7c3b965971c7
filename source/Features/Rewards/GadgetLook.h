#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

class GIGadgetDrop;
class PlayerItemDropAsync;
class PlayerItemGadget;

// How a gadget looks, wherever one is given or shown. The pictures stay loaded until Clear is called or this object is
// destroyed. After several calls of Load only the last one reports changes.
class GadgetLook : public Engine::Object {
 public:
  std::string SetIconPath;                  // "": the gadget has no set
  Engine::Ref<Engine::Sprite> RarityFrame;  // RarityFrame and PrimaryStatIcon: null if the picture can't be loaded
  Engine::Ref<Engine::Sprite> PrimaryStatIcon;
  std::shared_ptr<PlayerItemGadget> Gadget;  // none: any gadget of its kind, whose stats aren't known yet

  ~GadgetLook() override;
  // `changed` is called as soon as the gadget is known, and again when the pictures are loaded.
  void Load(const GIGadgetDrop& kind, Engine::Callback<void()> changed);
  // The server may still be creating the gadget. If it turns out to be another item, `changed` isn't called.
  void Load(PlayerItemDropAsync& gadget, Engine::Callback<void()> changed);
  void Load(const std::shared_ptr<PlayerItemGadget>& gadget, Engine::Callback<void()> changed);
  void Clear();

 private:
  void LoadPictures(const std::string& rarityId, const std::string& setId, Engine::Callback<void()> changed);

  LatestResponse _newest;
  AssetHandleRef _frames, _stats;
};

}  // namespace Quib
