#pragma once

#include "engine/core/Any.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"

namespace Quib {

namespace Client {
struct TEvaluateEnduranceTowerResponse;
}

// Which towers are open for the player.
struct EnduranceTowerEvaluation {
  using Event = std::shared_ptr<EnduranceTowerEventInfo>;
  using Tower = std::shared_ptr<EnduranceTowerInfo>;

  Engine::OrderedMap<std::string, EnduranceTowerPlayerEventInfo> ActiveEvents;  // by event
  bool SendConfig = false;  // true: the response also contained the fields below
  std::map<std::string, Event> Events;
  std::map<std::string, Tower> EnduranceTowers;
  std::map<std::string, EnduranceTowerEventStoreOffers> EventStoreOffers;  // by event

  EnduranceTowerEvaluation() = default;
  EnduranceTowerEvaluation(const Client::TEvaluateEnduranceTowerResponse& response, bool sendConfig);
};

}  // namespace Quib
