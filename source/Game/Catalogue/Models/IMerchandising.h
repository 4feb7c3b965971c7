#pragma once

#include "engine/core/Any.h"

namespace Quib {

// Something advertised outside its own screens, by an event of the game or by the publisher.
struct IMerchandising {
  virtual ~IMerchandising() = default;
  virtual std::string Id() const = 0;
  virtual std::string TitleKey() const = 0;
  virtual std::string DescriptionKey() const = 0;
  virtual std::string ImageUrl() const = 0;  // "" if it is part of the game
  virtual bool HasValidSource() const = 0;
  virtual int64_t GetCurrentStateExpirationDate() const = 0;   // server time in milliseconds; below 0: never
  virtual Engine::Any GetRelatedInterstitialData() const = 0;  // for the popup that it opens; empty if there is none
};

}  // namespace Quib
