/*
 * Adds nothing to LevelPanel but a type of its own.
 */
namespace DorivUdud;

public sealed class LevelEnter : LevelPanel;
