#include "source/Common/ViewModels/Attributes.h"

#include <algorithm>
#include <set>
#include <unordered_map>

#include "engine/core/Text.h"

namespace Quib {

// These tables are filled while the program starts, in any order of its files.
static auto& BindingTypes() {
  static std::unordered_map<const Engine::Type*, std::vector<std::type_index>> types;
  return types;
}
static auto& Models() {
  static std::unordered_map<const Engine::Type*, std::vector<const BindingModelAttribute*>> models;
  return models;
}
static auto& Excluded() {
  static std::set<std::pair<const Engine::Type*, std::string_view>> methods;
  return methods;
}

BindingTypesAttribute::BindingTypesAttribute(const Engine::Type& type, std::vector<std::type_index> types) {
  BindingTypes()[&type] = std::move(types);
}

const std::vector<std::type_index>& BindingTypesAttribute::Types(const Engine::Type& type) {
  static const std::vector<std::type_index> none;
  for (const Engine::Type* part = &type; part; part = part->Base()) {
    auto found = BindingTypes().find(part);
    if (found != BindingTypes().end()) return found->second;
  }
  return none;
}

BindingModelAttribute::BindingModelAttribute(const Engine::Type& type, std::string_view name) {
  constexpr std::string_view spaces = " \t\r\n\v\f";
  if (size_t start = name.find_first_not_of(spaces); start != std::string_view::npos) {
    _name = name.substr(start, name.find_last_not_of(spaces) - start + 1);
  }
  Models()[&type].push_back(this);
}

std::vector<const BindingModelAttribute*> BindingModelAttribute::Of(const Engine::Type& type) {
  std::vector<const BindingModelAttribute*> all;
  for (const Engine::Type* part = &type; part; part = part->Base()) {
    auto found = Models().find(part);
    if (found != Models().end()) all.insert(all.end(), found->second.begin(), found->second.end());
  }
  return all;
}

static void SkipWord(std::string_view text, size_t& position, std::string_view word) {
  if (Engine::CompareText(text.substr(position, word.size()), word, true) == 0) position += word.size();
}

// The name in words: "PlayerProfileModel" gives "Player Profile".
std::string BindingModelAttribute::GetName(const Engine::Type& targetType) const {
  if (!_name.empty()) return _name;
  std::string className = targetType.Name();
  std::string name;
  bool wasUpper = false;
  for (size_t position = 0;; ++position) {
    SkipWord(className, position, "model");
    if (position < className.size()) SkipWord(className, position, "binding");
    if (position >= className.size()) return name;
    char letter = className[position];
    bool isUpper = letter >= 'A' && letter <= 'Z';
    if (isUpper && !name.empty() && !wasUpper) name += ' ';
    name += letter;
    wasUpper = isUpper;
  }
}

ExcludeFromBindingAttribute::ExcludeFromBindingAttribute(const Engine::Type& type, std::string_view methodName) {
  Excluded().emplace(&type, methodName);
}

bool ExcludeFromBindingAttribute::IsOn(const Engine::Type& type, std::string_view methodName) {
  for (const Engine::Type* part = &type; part; part = part->Base()) {
    if (Excluded().contains({part, methodName})) return true;
  }
  return false;
}

static std::vector<std::string> NamesOf(const std::vector<InjectsAttribute::Target>& targets) {
  std::vector<std::string> names;
  for (const auto& target : targets) {
    if (const auto* name = std::get_if<std::string>(&target)) {
      names.push_back(*name);
    } else if (const Engine::Type* type = std::get<const Engine::Type*>(target)) {
      for (const auto* model : BindingModelAttribute::Of(*type)) names.push_back(model->GetName(*type));
    }
  }
  return names;
}

InjectsAttribute::InjectsAttribute(const std::vector<Target>& targets) : Names(NamesOf(targets)) {}

}  // namespace Quib
