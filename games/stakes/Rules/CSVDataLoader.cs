/*
 * Adds no logic of its own, only the four-integer row type that LevelRows is closed over.
 */
namespace DuziRuzIvadu;

public sealed class CSVDataLoader : LevelRows<CSVDataLoader, CSVDataLoader.CSVABData>
{
    public struct CSVABData
    {
        public int LevelNum;
        public int CharacterCount;
        public int EnemyBrickGetInterval;
        public int EnemyMaxHealth;
    }
}
