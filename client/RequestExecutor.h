#pragma once

#include <memory>
#include <string>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib::Client {

class Request;

// Carries one request to the server and back.
struct IRequestExecutor {
  using DoneListener = Engine::Callback<void(Request&, IRequestExecutor&)>;
  virtual ~IRequestExecutor() = default;
  virtual void AddExecutorDoneListener(DoneListener listener) = 0;  // called once, on the main thread
  virtual void Prepare(std::shared_ptr<Request> request) = 0;
  virtual void Execute() = 0;
  virtual bool IsDone() const = 0;
  virtual bool IsError() const = 0;  // no answer, or one that tells of an error
  virtual int32_t GetResponseCode() const = 0;
  virtual const Engine::Bytes& GetData() const = 0;
  virtual void Dispose() = 0;  // lets go of the exchange, which then never reports; twice does no harm
  virtual const std::string& ServerTime() const = 0;  // as the answer tells it
};

struct IRequestExecutorFactory {
  virtual ~IRequestExecutorFactory() = default;
  virtual std::shared_ptr<IRequestExecutor> CreateExecutor() = 0;
};

}  // namespace Quib::Client
