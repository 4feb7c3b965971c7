#pragma once

#include <functional>
#include <string>

#include "client/Record.h"

namespace Engine {
class Any;
}

namespace Quib::Samples {

// A record as it stands in Assets/Samples/game/NAME.json, together with files of that name in the features' folders
// below: fields by their C++ names, enumerators by theirs. An unknown name is an error.
void ReadAuthored(const std::string& name, Client::TBase& record);
template <class T>
T Authored(const std::string& name) {
  T record;
  ReadAuthored(name, record);
  return record;
}
void ReadRecord(const Engine::Any& tree, Client::TBase& record);  // out of a part of such a file
// Lets `change` rewrite each text of the record, and of all records in it.
void ChangeTexts(Client::TBase& record, const std::function<void(std::string&)>& change);

}  // namespace Quib::Samples
