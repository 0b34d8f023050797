/*
 * Adds nothing of its own to LevelPanel and takes its behaviour unchanged.
 */
namespace ZirezUdode;

public sealed class LevelEnter : LevelPanel;
