/*
 * Takes all its behaviour from LevelPanel and is closed to inheritance.
 */
namespace VoduduvIdevar;

public sealed class LevelEnter : LevelPanel;
