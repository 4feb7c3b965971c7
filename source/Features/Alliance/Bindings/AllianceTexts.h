#pragma once

#include "source/Common/Bindings/TextBinding.h"

namespace Quib {

enum class EAlliancePolicy : int32_t;
enum class ERoleInAlliance : int32_t;

// "5m ago"; empty during the first minute. After more than `maxMinutes` returns the text of `longAgoKey`.
std::string AgeText(int64_t timestamp, int64_t maxMinutes, const std::string& longAgoKey);

std::string GetLocalizedAlliancePolicy(EAlliancePolicy policy);
std::string GetLocalizedAllianceRole(ERoleInAlliance role);

// Texts for whom an alliance accepts, and for a member's role.
class AlliancePolicySearchResultTextBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(AlliancePolicySearchResultTextBinding)
};
class AllianceRoleTextBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(AllianceRoleTextBinding)
};

}  // namespace Quib
