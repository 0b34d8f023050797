/*
 * Gives the game its own sealed LevelPanel type, adding no members.
 */
namespace DuvevorIzozozOV;

public sealed class LevelEnter : LevelPanel;
