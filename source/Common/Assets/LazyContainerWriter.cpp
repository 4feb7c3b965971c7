#include "source/Common/Assets/LazyContainerWriter.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

static constexpr double _secondsAfterFailure = 5;

LazyContainerWriter::LazyContainerWriter(const ILazyWritableContainer& container, std::string filename)
    : _container(container), _filename(std::move(filename)) {}
LazyContainerWriter::~LazyContainerWriter() { Stop(); }

void LazyContainerWriter::Save() {
  if (!_running)
    Morvent::EventProxy::OnLateUpdate.AddListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = true;
  Invalidate();
}

void LazyContainerWriter::Invalidate() {
  _data.clear();
  _flush = false;
}

void LazyContainerWriter::Fill() {
  _container.Serialize(_data);
  _flush = true;
}
void LazyContainerWriter::Write() {
  _nextWrite = Engine::Time::Real() + _secondsAfterFailure;
  Engine::Files::Write(_filename, _data);
  _nextWrite = 0;
  Stop();
}

void LazyContainerWriter::OnWriterUpdate() {
  if (Engine::Time::Real() < _nextWrite) return;  // the last write has failed
  _flush ? Write() : Fill();
}

void LazyContainerWriter::SaveNow() {
  Save();
  Fill();
  try {
    Write();
  } catch (const Engine::FileError&) { Engine::Log::WriteException(_filename); }
}

void LazyContainerWriter::Stop() {
  if (!_running) return;
  Morvent::EventProxy::OnLateUpdate.RemoveListener(Engine::Bind<&LazyContainerWriter::OnWriterUpdate>(this));
  _running = false;
  Invalidate();
}

}  // namespace Quib
