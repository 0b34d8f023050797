/*
 * Takes all its behaviour from LevelPanel and adds none of its own.
 */
namespace ZoDoziruZoveravi;

public sealed class LevelEnter : LevelPanel;
