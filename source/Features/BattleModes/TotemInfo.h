#pragma once

#include <string>
#include <vector>

#include "client/Record.h"
#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TTotem;
}
class GameItemFacade;

// The state of a boss event, as its totem on the home screen shows it.
ENUM(EZaphEventState, Idle = 0, ComingSoon = 1, Preview = 2, Activation = 3, Active = 4, Ended = 5);

// An object on the stage of some battles.
class TotemInfo : public Engine::Object {
 public:
  std::string ImagePath, TotemAssetPath;
  std::string TotemAssetId, TotemImageId;  // the catalogue's items with these paths

  TotemInfo() = default;
  TotemInfo(std::string imagePath, std::string totemAssetPath)
      : ImagePath(std::move(imagePath)), TotemAssetPath(std::move(totemAssetPath)) {}
  void LoadAssetPaths(const GameItemFacade& gameItemFacade);
};

struct InjectedSkillsInfo {
  std::string SkillId;
  std::string SkillOverrideLocKey;  // "": the skill's own description
};

// A totem that gives skills to the attackers.
class InjectedSkillsTotemInfo : public TotemInfo {
 public:
  std::string Title, Description;  // keys of texts
  std::vector<InjectedSkillsInfo> SkillEntries;
  std::vector<std::string> AttackerInjectedSkills;

  static std::shared_ptr<InjectedSkillsTotemInfo> Of(const Client::Nested<Client::TTotem>& record);  // null: not set
};

}  // namespace Quib
