#pragma once

#include <algorithm>
#include <string>

namespace Quib {

// A call of the start, identified by the beginning of its path.
struct CallOfAStart {
  const char* Path;
  bool IsNeeded;  // otherwise it belongs to a feature that the game can do without

  static const CallOfAStart* Find(const std::string& path) {  // null: not defined yet whether the start needs this call
    static constexpr CallOfAStart all[] = {{"/authentication/", true},
                                           {"/content/", true},
                                           {"/feature/list", true},
                                           {"/model/listFixed", true},
                                           {"/model/listModels", true},
                                           {"/playermodel/list", true},
                                           {"/sharedmodel/list", true},
                                           {"/static-content/", true},
                                           {"/tos/version", true},
                                           {"/ads/playerHasPendingAdDelivery", false},
                                           {"/advancedTuneUps/getConfig", false},
                                           {"/alliance/getLeaderboard", false},
                                           {"/allianceinvite/triggerAutomaticInvites", false},
                                           {"/arena/", false},
                                           {"/battle/retry/evaluate", false},
                                           {"/battlePass/", false},
                                           {"/battlelog/listDefenseLogs", false},
                                           {"/campaign/v2/get", false},
                                           {"/campaign/v2/listCoreCampaigns", false},
                                           {"/crateinjection/", false},
                                           {"/enduranceTower/evaluate", false},
                                           {"/energy/list", false},
                                           {"/gadgets/listPlayerGadgets", false},
                                           {"/geolocation/isFromEU", false},
                                           {"/giftGrab/", false},
                                           {"/homescreen/slot/list", false},
                                           {"/inbox/", false},
                                           {"/infobutton/listHashInfo", false},
                                           {"/leaderboards/", false},
                                           {"/liveops/events/evaluate", false},
                                           {"/loginCalendar/evaluate", false},
                                           {"/missions/evaluate", false},
                                           {"/model/getBackendModelVersion", false},
                                           {"/notification/update", false},
                                           {"/player/", false},
                                           {"/playerSegmentation/", false},
                                           {"/playerraid/getStolenCrateHistory", false},
                                           {"/popupManager/getConfig", false},
                                           {"/promotion/", false},
                                           {"/pusher/auth", false},
                                           {"/quests2/get", false},
                                           {"/statboost/get", false},
                                           {"/team/get", false},
                                           {"/title/listGameTitles", false},
                                           {"/toontags/evaluate", false},
                                           {"/version", false},
                                           {"/zaph/alliance/", false}};
    const auto* found =
        std::ranges::find_if(all, [&](const CallOfAStart& call) { return path.starts_with(call.Path); });
    return found == std::end(all) ? nullptr : found;
  }
  static bool IsNeededAt(const std::string& path) {
    const CallOfAStart* call = Find(path);
    return call && call->IsNeeded;
  }
};

}  // namespace Quib
