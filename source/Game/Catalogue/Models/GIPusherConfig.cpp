#include "source/Game/Catalogue/Models/GIPusherConfig.h"

#include "protocol/game_models.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

static const ModelList::Entry _list =
    ModelList::From<&Client::TListModelsResponse::PusherConfigListResponse,
                    &Client::TListPusherConfigResponse::PusherConfigList, GIPusherConfig>();

std::string GIPusherConfig::AuthUri() const {
  return QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
}

}  // namespace Quib
