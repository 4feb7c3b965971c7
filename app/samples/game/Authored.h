#pragma once

#include <functional>
#include <string>

#include "client/Record.h"

namespace Engine {
class Any;
}

namespace Quib::Samples {

// Reads Assets/Samples/game/NAME.json, together with the files of the same name in the features' folders below. Fields
// and enumerators have their C++ names. An unknown name is an error.
void ReadAuthored(const std::string& name, Client::TBase& record);
template <class T>
T Authored(const std::string& name) {
  T record;
  ReadAuthored(name, record);
  return record;
}
void ReadRecord(const Engine::Any& tree, Client::TBase& record);  // reads a part of such a file
// Calls `change` for the texts in the record and in its nested records, so that it can replace them.
void ChangeTexts(Client::TBase& record, const std::function<void(std::string&)>& change);

}  // namespace Quib::Samples
