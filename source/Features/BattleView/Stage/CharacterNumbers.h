#pragma once

#include <map>
#include <optional>
#include <string>

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// A number for each character or family, tuned by the authors of the content and loaded from the bundles.
class CharacterNumbers : public Engine::Object {
 public:
  ~CharacterNumbers() override;

  Engine::Event<> OnInitialized;  // after each attempt to load them, even a failed one
  bool IsInitialized() const { return _numbers.has_value(); }
  void Initialize();  // does nothing once the numbers are loaded
  // Returns the character's own number, otherwise that of its family, otherwise the default, which is also used before
  // the numbers are loaded.
  float Of(const std::string& characterName) const;

  // For the authors' tools. The key is a character's name, or GetFamilyKey for a family. The numbers can only be
  // changed after they are loaded.
  static std::string GetFamilyKey(const std::string& familyName) { return familyName + "_family"; }
  std::optional<float> Find(const std::string& key) const;
  void Set(const std::string& key, float value);
  void Remove(const std::string& key);
  void Clear();
  void DumpAllLoaded() const;  // writes them to the log

 protected:
  // `plural` is the name of the numbers in the log.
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
