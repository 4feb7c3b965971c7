#pragma once

#include <exception>
#include <source_location>
#include <stdexcept>
#include <string>
#include <system_error>
#include <vector>

namespace Engine {

struct Error : std::runtime_error {
  explicit Error(const std::string& message, std::string subject = "", std::exception_ptr inner = {})
      : std::runtime_error(message), Subject(std::move(subject)), Inner(std::move(inner)) {}
  std::string Subject;  // parameter, key or path
  std::exception_ptr Inner;
  std::string Text() const;  // class name, message, then the inner ones
};

#define ERROR_KIND(Name, Base) \
  struct Name : Base {         \
    using Base::Base;          \
  };
ERROR_KIND(ArgumentError, Error)
ERROR_KIND(MissingArgumentError, ArgumentError)
ERROR_KIND(OutOfRangeError, ArgumentError)
ERROR_KIND(InvalidOperationError, Error)
ERROR_KIND(NotSupportedError, Error)
ERROR_KIND(InvalidCastError, Error)
ERROR_KIND(OverflowError, Error)
ERROR_KIND(FormatError, Error)
ERROR_KIND(KeyNotFoundError, Error)
ERROR_KIND(DuplicateKeyError, Error)
ERROR_KIND(SerializationError, Error)
ERROR_KIND(CancelledError, Error)
ERROR_KIND(MissingError, Error)

struct FileError : Error {
  using Error::Error;
  FileError(const std::string& message, std::string path, std::error_code code)
      : Error(message, std::move(path)), Code(code) {}
  std::error_code Code;  // no_space_on_device: the disk is full
};

std::string ErrorText(const std::exception_ptr& error);  // like Error::Text, for any exception
std::string StackText();                                 // may be empty
// Returns the functions on the call stack, the caller first, such as "Quib::StoreFacade::Buy(int)"; "" for a function
// without a known name.
std::vector<std::string> StackFunctions();

}  // namespace Engine
