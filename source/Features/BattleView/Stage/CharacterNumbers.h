#pragma once

#include <map>
#include <optional>
#include <string>

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// A number for each character or family, tuned by the authors of the content. It comes out of the bundles.
class CharacterNumbers : public Engine::Object {
 public:
  ~CharacterNumbers() override;

  Engine::Event<> OnInitialized;  // after each attempt, also one that has failed
  bool IsInitialized() const { return _numbers.has_value(); }
  void Initialize();  // nothing, once they are there
  // His own, else his family's, else the default one; also before they are there.
  float Of(const std::string& characterName) const;

  // For those who tune them. The key is a character's name or that of a family.
  static std::string GetFamilyKey(const std::string& familyName) { return familyName + "_family"; }
  std::optional<float> Find(const std::string& key) const;
  void Set(const std::string& key, float value);  // this and the next two: nothing before they are there
  void Remove(const std::string& key);
  void Clear();
  void DumpAllLoaded() const;  // into the log

 protected:
  // Plural: of what they are, for the log.
  CharacterNumbers(std::string path, float defaultValue, std::string plural)
      : _path(std::move(path)), _plural(std::move(plural)), _default(defaultValue) {}

 private:
  void HandleLoaded(const AssetHandleRef& loaded);

  std::string _path, _plural;
  float _default;
  std::optional<std::map<std::string, float>> _numbers;
  AssetHandleRef _load;
};

}  // namespace Quib
