#pragma once

#include <memory>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

// Stores a copy of a record at each call.
template <class Data>
class SnapshotCreator {
 public:
  explicit SnapshotCreator(std::shared_ptr<Data> data) : _original(std::move(data)) {}

  std::shared_ptr<Data> TakeSnapshot() {
    if (!_original) throw Engine::MissingError("There is nothing to take a snapshot of.");
    return _snapshots.emplace_back(std::make_shared<Data>(*_original));
  }
  const std::shared_ptr<Data>& Original() const { return _original; }
  const std::vector<std::shared_ptr<Data>>& Snapshots() const { return _snapshots; }  // the oldest first

 private:
  std::shared_ptr<Data> _original;
  std::vector<std::shared_ptr<Data>> _snapshots;
};

}  // namespace Quib
