import CoreHaptics
import ExpoModulesCore

struct RawName: Record {
  @Field var rawValue: String = ""
}

struct PatternParameter: Record {
  @Field var parameterID: RawName = RawName()
  @Field var value: Double = 0
}

struct PatternEvent: Record {
  @Field var eventType: RawName = RawName()
  @Field var relativeTime: Double = 0
  @Field var duration: Double = 0
  @Field var parameters: [PatternParameter] = []
}

struct HapticPattern: Record {
  @Field var hapticEvents: [PatternEvent] = []
}

public class HapticEngineModule: Module {
  private var engine: CHHapticEngine?
  private var player: CHHapticPatternPlayer?

  public func definition() -> ModuleDefinition {
    Name("HapticEngine")

    AsyncFunction("getDeviceCapabilities") { () -> [String: Bool] in
      ["supportsHaptics": CHHapticEngine.capabilitiesForHardware().supportsHaptics]
    }
    AsyncFunction("start") { (_: String?) in
      try self.sharedEngine().start()
    }
    AsyncFunction("makePlayer") { (pattern: HapticPattern, _: String?) in
      self.player = try self.makePlayer(pattern)
    }
    AsyncFunction("startPlayerAtTime") { (pattern: HapticPattern, time: Double, _: String?) in
      try (self.player ?? self.makePlayer(pattern)).start(atTime: time)
    }
    AsyncFunction("stop") { (_: String?) in
      self.player = nil
      self.engine?.stop(completionHandler: nil)
    }
  }

  private func sharedEngine() throws -> CHHapticEngine {
    let made = try engine ?? CHHapticEngine()
    engine = made
    return made
  }

  private func makePlayer(_ pattern: HapticPattern) throws -> CHHapticPatternPlayer {
    let events = pattern.hapticEvents.map { event in
      CHHapticEvent(
        eventType: .init(rawValue: event.eventType.rawValue),
        parameters: event.parameters.map {
          CHHapticEventParameter(parameterID: .init(rawValue: $0.parameterID.rawValue), value: Float($0.value))
        },
        relativeTime: event.relativeTime,
        duration: event.duration
      )
    }
    return try sharedEngine().makePlayer(with: CHHapticPattern(events: events, parameters: []))
  }
}
