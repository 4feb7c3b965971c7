#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"

namespace Quib {

// The card of a campaign or a chapter, with the stars that the player has won in it.
template <class T>
class CampaignPartCard : public BaseCampaignCardViewModel {
 protected:
  std::shared_ptr<GIBaseItem> GetAssetMappingSource() const override { return _data ? _data->GameItem() : nullptr; }
  bool IsLocked() const override { return _data && !_data->Status.Enabled; }
  std::string GetFormattedStarProgress() const override {
    return _data ? std::to_string(_data->EarnedStars) + "/" + std::to_string(_data->TotalStars) : "";
  }

  std::shared_ptr<T> _data;  // null: the card is empty
};

}  // namespace Quib
