/*
 * Gives the game its level panel, with all behaviour inherited from LevelPanel.
 */
namespace VedivavAzo;

public sealed class LevelEnter : LevelPanel;
