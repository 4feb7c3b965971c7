#pragma once

#include <map>
#include <string>

namespace Quib {

// What stands behind a program's name: --port 8080. `known` has all that there may be, with what holds if it is not
// given. Another one, or one without a value, is an ArgumentError.
using Options = std::map<std::string, std::string>;
Options ReadOptions(int count, char** arguments, Options known);

// What the program ends with when `run` fails: the reason is told in a sentence.
int EndOf(int (*run)(int count, char** arguments), int count, char** arguments);

// For programs that only show something: where neither a window nor a picture will, it says how to see it.
void ExplainSilence();

}  // namespace Quib
