#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

namespace Quib {

class StageInfo;
struct IStageInfo;

// The context of the popup in which the player chooses how often to win a stage at once.
struct MultiWinContext : Engine::Object {
  std::shared_ptr<Quib::StageInfo> StageInfo;
  std::string CampaignId;  // "": no campaign is selected
  Engine::Callback<void(const std::shared_ptr<IStageInfo>&, int16_t count)> OnMultiWinSuccessCallback;
};

}  // namespace Quib
