#pragma once

#include <memory>
#include <string>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib::Client {

class Request;

// Sends one request to the server and receives its response.
struct IRequestExecutor {
  using DoneListener = Engine::Callback<void(Request&, IRequestExecutor&)>;
  virtual ~IRequestExecutor() = default;
  virtual void AddExecutorDoneListener(DoneListener listener) = 0;  // called once, on the main thread
  virtual void Prepare(std::shared_ptr<Request> request) = 0;
  virtual void Execute() = 0;
  virtual bool IsDone() const = 0;
  virtual bool IsError() const = 0;  // there is no response, or it is an error
  virtual int32_t GetResponseCode() const = 0;
  virtual const Engine::Bytes& GetData() const = 0;
  virtual void Dispose() = 0;  // aborts the transfer, which then reports nothing; may be called twice
  virtual const std::string& ServerTime() const = 0;  // from the response
};

struct IRequestExecutorFactory {
  virtual ~IRequestExecutorFactory() = default;
  virtual std::shared_ptr<IRequestExecutor> CreateExecutor() = 0;
};

}  // namespace Quib::Client
