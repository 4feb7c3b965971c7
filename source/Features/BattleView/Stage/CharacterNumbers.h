#pragma once

#include <map>
#include <string>

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// A number for each character or family, tuned by the authors of the content. It comes out of the bundles.
class CharacterNumbers : public Engine::Object {
 public:
  Engine::Event<> OnInitialized;  // after each attempt, also one that has failed

  bool IsInitialized() const;
  void Initialize();  // nothing, once they are there
  // His own, else his family's, else the default one; also before they are there.
  float Of(const std::string& characterName) const;

  // For those who tune them. The key is a character's name or that of a family.
  static std::string GetFamilyKey(const std::string& familyName);
  void Set(const std::string& key, float value);
  void Remove(const std::string& key);
  void Clear();
  void DumpAllLoaded() const;  // into the log

 protected:
  CharacterNumbers(std::string path, float defaultValue, std::string plural);
};

}  // namespace Quib
