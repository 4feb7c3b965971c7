#pragma once

#include "source/Features/Alliance/AllianceEnumerations.h"

namespace Quib {

namespace Client {
enum class TEAlliancePolicy : int32_t;
enum class TEStateInAlliance : int32_t;
}  // namespace Client

struct AlliancePolicy {
  static EAlliancePolicy ConvertAlliancePolicy(Client::TEAlliancePolicy policy);
  static Client::TEAlliancePolicy ConvertAlliancePolicy(EAlliancePolicy policy);
};

struct AllianceState {
  static EStateInAlliance ConvertAllianceState(Client::TEStateInAlliance state);
};

}  // namespace Quib
