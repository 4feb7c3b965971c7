#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/NewestAnswer.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

class GIGadgetDrop;
class PlayerItemDropAsync;
class PlayerItemGadget;

// How a gadget looks, wherever one is given or shown. Its pictures stay as long as this does, and only the newest one
// that was asked for is told.
class GadgetLook : public Engine::Object {
 public:
  std::string SetIconPath;                  // "": it has none
  Engine::Ref<Engine::Sprite> RarityFrame;  // this and what follows: none where the picture can't be had
  Engine::Ref<Engine::Sprite> PrimaryStatIcon;
  std::shared_ptr<PlayerItemGadget> Gadget;  // none: any of its kind, whose stats nobody knows yet

  ~GadgetLook() override;
  // `changed` hears of it once it is known what he has, and again with the pictures.
  void Load(const GIGadgetDrop& kind, Engine::Callback<void()> changed);
  // The server may still be making it. What turns out to be no gadget is never told.
  void Load(PlayerItemDropAsync& gadget, Engine::Callback<void()> changed);
  void Load(const std::shared_ptr<PlayerItemGadget>& gadget, Engine::Callback<void()> changed);
  void Clear();

 private:
  void LoadPictures(const std::string& rarityId, const std::string& setId, Engine::Callback<void()> changed);

  NewestAnswer _newest;
  AssetHandleRef _frames, _stats;
};

}  // namespace Quib
