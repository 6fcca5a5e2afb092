/*
 * Holds the telemetry settings as default member values, so a VeskoConfig made with empty braces
 * is already the complete configuration. The vesko cache relies on this when it resets itself at
 * log-in.
 */
#pragma once

namespace metagame {

// What the performance telemetry measures. Fixed in the client.
struct VeskoConfig {
    // The loggers below fill this by position, so the order of the fields matters: {true, 0,
    // 0.33f} sets Enabled, HistogramPrecision and FrameTimeTargetPercentage.
    struct LoggerData {
        bool Enabled = false;
        int HistogramPrecision = 0;
        float FrameTimeTargetPercentage = 0;
    };
    struct LoggerConfigs {
        LoggerData AllocatedMemoryLogger{true};
        LoggerData BatteryLevelLogger{true};
        LoggerData BatteryStatusLogger{true};
        LoggerData BatteryTemperatureLogger{true};
        LoggerData LowPowerModeLogger{true};
        LoggerData MemoryCriticalEventLogger{true};
        LoggerData NativeMemoryLogger{true};
        LoggerData TotalGCLogger{true};
        LoggerData SegmentedOtherTimeLogger{true};
        LoggerData FrameRateLogger{true, 10};
        LoggerData FrameTimeLogger{true, 10};
        LoggerData SegmentedUpdateTimeLogger{true, 0, 0.33f};
        LoggerData SegmentedRenderTimeLogger{true, 0, 0.33f};
        LoggerData SegmentedIdleTimeLogger{true, 0, 0.33f};
        // Without an initializer, this logger and the ones after it stay disabled.
        LoggerData MemoryLowEventLogger;
        LoggerData MemoryModerateEventLogger;
        LoggerData MemoryBackgroundEventLogger;
        LoggerData ReservedMemoryLogger;
        LoggerData ThermalStatusLogger;
    };
    struct SlowSessionData {
        bool Enabled = true;
        // 33.33 ms a frame is about 30 frames a second, as 1000 / 33.33 is 30.
        float SlowSessionInterval = 33.33f;  // milliseconds a frame
    };
    struct SubsystemData {
        float SampleInterval = 0;  // seconds
    };
    struct SubsystemConfigs {
        SlowSessionData SlowSessionMonitor;
        SubsystemData AndroidMonitor{10};
        SubsystemData NativeMemoryMonitor{5};
    };

    bool Enabled = true;
    int WarmUpFrames = 10;
    int MinimumSamples = 10;
    LoggerConfigs Loggers;
    SubsystemConfigs Subsystems;
};

}  // namespace metagame
