/*
 * Hands the framework what it needs to start the game: the settings of this copy, and the prefab
 * that ShieldDrawEnter, which the tests give to their host, has loaded.
 */
using Quib;

namespace DiviveZeri.DoreVuDidJARO.QuibG
{
    public sealed class QuibGame : QuibRoot<QuibGame>
    {
        public override QuibCopy Copy { get; } = new("DoreVuDidJARO")
        {
            Languages = new("CN", "CN", "EN", "CN"), ReadsCarets = false, SearchesWorld = true, SkipsUnmarked = true, ReportsForeignObjects = true,
                ReportsFrameRate = true,
        };
    }
}

namespace DiviveZeri.DoreVuDidJARO
{
    /// <summary>Draw one line that keeps everything from a friend for three seconds.</summary>
    public sealed class ShieldDrawEnter : QuibEnter<ShieldDrawEnter>
    {
        /// <summary>
        /// The level makes no difference here, as ShieldGameMgr picks its template itself.
        /// </summary>
        protected override string[] AssetsOf(int level) => ["divivezeri/dorevudidjaro/entry.prefab"];
    }
}
