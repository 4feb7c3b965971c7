#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"
#include "source/Battle/Common/CustomFloat.h"

// The interfaces through which the battle gets the designers' data. The returned objects never change, and live as long
// as their provider: battles refer to them, other code copies the pointer. All functions are thread-safe, because
// validation plays battles on threads of its own.

namespace Quib::Battle {

class CharacterData;
enum class EGlobalVadovVariable : int32_t;
struct ISkill;
struct VadovAIBehavior;

struct IGlobalVadovDataProvider {
  virtual ~IGlobalVadovDataProvider() = default;
  virtual const std::string& Version() const = 0;                           // of the content, for logs
  virtual CustomFloat operator[](EGlobalVadovVariable variable) const = 0;  // a variable that the data lacks is 0
};

struct IVadovCharacterDataProvider {
  virtual ~IVadovCharacterDataProvider() = default;
  virtual const std::string& Version() const = 0;
  // Never null: an unknown character is an error, or an empty record.
  virtual const std::shared_ptr<const CharacterData>& GetCharacterData(std::string_view characterId) = 0;
  virtual void Preload(std::string_view characterId) = 0;
};

struct IVadovSkillDataProvider {
  virtual ~IVadovSkillDataProvider() = default;
  virtual const std::string& Version() const = 0;
  virtual const std::shared_ptr<const ISkill>& GetSkill(std::string_view skillId) = 0;  // null if unknown
  // In the order of the ids, null for unknown ones.
  virtual void GetSkills(const std::vector<std::string>& skillIds,
                         std::vector<std::shared_ptr<const ISkill>>& skills) = 0;
  virtual void ClearCache() = 0;
  virtual Engine::Event<const std::string&>& OnErrorSkillFileNotFound() = 0;

 protected:
  inline static const std::shared_ptr<const ISkill> _noSkill;
};

struct IVadovAIBehaviorDataProvider {
  virtual ~IVadovAIBehaviorDataProvider() = default;
  virtual const std::string& Version() const = 0;
  // Null: unknown.
  virtual const std::shared_ptr<const VadovAIBehavior>& GetBehaviorData(std::string_view behaviorId) = 0;
};

struct IVadovDataProvider {
  virtual ~IVadovDataProvider() = default;
  virtual const std::shared_ptr<IGlobalVadovDataProvider>& GetGlobalDataProvider() const = 0;
  virtual const std::shared_ptr<IVadovCharacterDataProvider>& GetCharacterDataProvider() const = 0;
  virtual const std::shared_ptr<IVadovSkillDataProvider>& GetSkillDataProvider() const = 0;
  virtual const std::shared_ptr<IVadovAIBehaviorDataProvider>& GetAIBehaviorDataProvider() const = 0;
};

// Parses a JSON text into a described record. Members are found by their exact names; absent ones are empty, unknown
// ones ignored.
struct IJsonParser {
  virtual ~IJsonParser() = default;
  virtual void Fill(std::string_view json, const Engine::Type& type, void* record) const = 0;
  template <class T>
  T FromJson(std::string_view json) const {
    T record;
    Fill(json, T::OwnType, &record);
    return record;
  }
};

}  // namespace Quib::Battle
