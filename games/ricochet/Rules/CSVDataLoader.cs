/*
 * Holds the rays and bounces that LevelGameController.Numbers looks up by level.
 */
namespace ZoDoziruZoveravi;

public sealed class CSVDataLoader : LevelRows<CSVDataLoader, CSVDataLoader.CSVABData>
{
    public struct CSVABData
    {
        public int LevelID;
        public int BulletCount;
        public int BulletReflectCount;
    }
}
