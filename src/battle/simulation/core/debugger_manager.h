#pragma once

namespace battle {

class ILoggerObserver {
public:
    virtual ~ILoggerObserver() = default;
};

class IProfilerObserver {
public:
    virtual ~IProfilerObserver() = default;
};

/// What a battle's owner hangs on to it for debugging. The rules never read it.
struct DebuggerManager {
    ILoggerObserver* Logger = nullptr;
    IProfilerObserver* Profiler = nullptr;
};

}  // namespace battle
