#pragma once

#include "engine/core/Object.h"

namespace Quib {

// Writes down what the running game tells its analysts, as long as this lives: each event with its fields, in the order
// in which they happened. What goes to Firebase begins with that name.
class ToldEvents : public Engine::Object {
 public:
  explicit ToldEvents(std::string file);
  ~ToldEvents() override;

 private:
  struct List;
  const std::string _file;
  const std::shared_ptr<List> _list;  // the SDK's worker may still add to it
};

}  // namespace Quib
