#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Quib {

// The texts with which a member invites people outside the game.
struct ShareAllianceConfig : Engine::DataAsset {
  std::string ShareUrl;  // {0}: the alliance's id, {1}: the player's
  std::string ShareSubjectLocKey = "alliance_management_share_join_my_alliance_subject";  // {0}: the alliance's name
  std::string ShareTextLocKey = "alliance_management_share_join_my_alliance_text";        // and {1}: the link
  DESCRIBED(ShareAllianceConfig)
};

// Opens the device's share dialog with an invitation to the player's alliance.
class AllianceNativeShareHelper : public Engine::Component {
 public:
  void ShareAlliance();
  void Clear();

 private:
  Engine::Routine Share();

  Engine::RoutineHandle _sharing;
  DESCRIBED(AllianceNativeShareHelper)
};

}  // namespace Quib
