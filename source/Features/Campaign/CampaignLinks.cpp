// "fablorn://gamemodes/campaign?name=NAME&fallback=OTHER"

#include <algorithm>

#include "engine/core/Text.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Link = DeepLinkManager;
using State = UIStateConstants;

// The campaign called `name`, else `fallback`, else any that the player may enter.
static std::shared_ptr<CampaignInfo> FindCampaign(CampaignBattleModeFacade& facade, const DeepLinkUrl& url) {
  const auto& campaigns = facade.Campaigns();
  for (const char* key : {"name", "fallback"}) {
    const std::string name = url.Parameter(key);
    const auto named = std::ranges::find_if(campaigns, [&](const auto& campaign) {
      const auto item = campaign->GameItem();
      return item && !name.empty() && Engine::CompareText(item->Name(), name, true) == 0;
    });
    if (named != campaigns.end()) return *named;
  }
  const auto open = std::ranges::find_if(campaigns, [](const auto& campaign) {
    const auto item = campaign->GameItem();
    return item && item->CampaignType() == ECampaignType::Fixed && campaign->Status.Enabled;
  });
  return open == campaigns.end() ? nullptr : *open;
}

struct SelectCampaignCommand : BaseDeepLinkCommand {
  explicit SelectCampaignCommand(std::shared_ptr<CampaignInfo> campaign) : Campaign(std::move(campaign)) {}
  void Run() override {
    ClosePopups();
    The<CampaignBattleModeFacade>()->SelectCampaign(Campaign);
  }
  std::shared_ptr<CampaignInfo> Campaign;
};
static DeepLinkCommand ToCampaign(const DeepLinkUrl& url) {
  const auto facade = The<CampaignBattleModeFacade>();
  if (const auto campaign = FindCampaign(*facade, url)) return std::make_shared<SelectCampaignCommand>(campaign);
  return Link::ToState(CampaignStates::GAME_MODES, ECampaignGroupFlags::Fixed);
}

static const Link::Processor _link("gamemodes", [](const DeepLinkUrl& url) {
  const std::string mode = url.FirstPart();
  if (mode == "campaign") return ToCampaign(url);
  if (mode == "competitive") return Link::ToState(State::PRIZE_BATTLE);
  return Link::ToState(CampaignStates::GAME_MODES,
                       mode == "event" ? ECampaignGroupFlags::Event : ECampaignGroupFlags::Fixed);
});

}  // namespace Quib
