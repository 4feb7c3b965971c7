#pragma once

#include <string>

#include "source/Common/Storage/IDataProvider.h"

namespace Quib {

class GameConfigDataProvider : public IDataProvider {
 public:
  std::string GetDefaultLanguage() const;  // "": not chosen
  void SetDefaultLanguage(const std::string& language);
  bool HasBattleSpeed() const;
  int32_t GetBattleSpeed() const;  // its place among the speeds
  void SetBattleSpeed(int32_t speedIndex);
  void Save() override;
  void DeleteAll() override;
};
using IGameConfigDataProvider = GameConfigDataProvider;

}  // namespace Quib
