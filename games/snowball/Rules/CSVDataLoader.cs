/*
 * Describes one level's row of tuning numbers, with a collect time and a move speed for each racer
 * and one ball rotation speed for all, on top of LevelRows.
 */
namespace ZizuVere;

public sealed class CSVDataLoader : LevelRows<CSVDataLoader, CSVDataLoader.CSVABData>
{
    public struct CSVABData
    {
        public int Level;
        public float PlayerMaxCollectNeedTime;
        public float RedEnemyMaxCollectNeedTime;
        public float GreenEnemyMaxCollectNeedTime;
        public float PurpleEnemyMaxCollectNeedTime;
        public float PlayerMoveSpeed;
        public float RedEnemyMoveSpeed;
        public float GreenEnemyMoveSpeed;
        public float PurpleEnemyMoveSpeed;
        public float AllCharacterSnowBallRotateSpeed;
    }
}
