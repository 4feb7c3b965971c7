#pragma once

#include <memory>
#include <vector>

#include "source/Features/Gacha/Wheel/GachaAssetsProvider.h"

namespace Quib {

struct GachaSideButtonData;

// Creates the data of the buttons for all wheels that the player is offered.
class GachaSideButtonSpawner : public Engine::Object {
 public:
  using Buttons = std::vector<std::shared_ptr<GachaSideButtonData>>;

  explicit GachaSideButtonSpawner(Engine::Ref<GachaAssetsProvider> assets) : _assets(std::move(assets)) {}
  Buttons RefreshButtonsAssets() const;  // each picture follows later, with a GachaSideButtonLoadedMessage
  Engine::Event<const std::string& /*tag*/> OnButtonClick;

 private:
  Engine::Ref<GachaAssetsProvider> _assets;
};

}  // namespace Quib
