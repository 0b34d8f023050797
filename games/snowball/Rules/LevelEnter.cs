/*
 * Adds nothing of its own to LevelPanel: all behaviour is inherited.
 */
namespace ZizuVere;

public sealed class LevelEnter : LevelPanel;
