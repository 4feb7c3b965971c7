#pragma once

#include "protocol/chat.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The game's application at the realtime service.
class GIPusherConfig : public CatalogueItem<Client::TPusherConfig, GameItemType::PusherConfiguration, GIConfig> {
 public:
  GameItemType Type() const override { return GameItemType::Unknown; }  // nobody owns one
  const std::string& AppKey() const { return Data().AppKey; }
  std::string AuthUri() const;  // where the game's server authorizes players for channels
};

}  // namespace Quib
