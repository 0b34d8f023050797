/*
 * Gives the level panel its own type and adds nothing.
 */
namespace DuziRuzIvadu;

public sealed class LevelEnter : LevelPanel;
