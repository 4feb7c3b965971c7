#pragma once

#include "source/Features/Characters/Figures/TagIconBinding.h"

namespace Quib {

// Shows a team's badge by its name: a character tag's icon, or a picture that the catalogue lists.
class TeamBadgeBinding : public TagIconBinding {
 public:
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void ApplyPicture(const AssetHandleRef& picture);

  std::string _badge;
  AssetHandleRef _picture;
  DESCRIBED(TeamBadgeBinding)
};

}  // namespace Quib
