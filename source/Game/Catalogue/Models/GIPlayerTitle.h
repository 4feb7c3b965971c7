#pragma once

#include "protocol/account_progress.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A title that players show beside their names.
class GIPlayerTitle : public CatalogueItem<Client::TGameTitle, GameItemType::PlayerTitle> {
 public:
  std::string Title() const;                            // the text, or its key while the texts aren't loaded
  int32_t Priority() const { return Data().Priority; }  // lower ones are listed first
};

}  // namespace Quib
