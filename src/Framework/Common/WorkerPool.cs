/*
 * Hands jobs to a fixed set of background threads through one queue. QueueUserWorkItem adds a job
 * and wakes one thread; each thread stays in Run, which gets its next job from Take and runs it
 * outside the lock. The methods touch the queue and the pool of job holders only while they hold
 * m_JobSyncRoot. Abort is final: no method sets m_Abort back, so jobs queued later do not run.
 */
namespace Zuz.Common;

/// <summary>Runs jobs on a fixed number of threads, in the order in which they came.</summary>
public class WorkerPool
{
    public delegate void WaitCallback(object? state);

    public class JobWorker
    {
        public WaitCallback? job;
        public object? parameter;

        internal void Clear() => (job, parameter) = (null, null);
    }

    public int m_ThreadCount;
    public Thread[] m_Threads;
    public Queue<JobWorker> m_JobQueue = new();
    public ClassPool<JobWorker> m_JobWorkerPool = new(static job => job.Clear(), static job => job.Clear());
    public object m_JobSyncRoot = new();
    public volatile bool m_Abort;

    public WorkerPool(int threadCount)
    {
        m_ThreadCount = threadCount;
        m_Threads = new Thread[threadCount];
        for (var i = 0; i < threadCount; i++)
        {
            m_Threads[i] = new(Run) { IsBackground = true, Name = $"Worker {i}" };
            m_Threads[i].Start(i);
        }
    }

    public void QueueUserWorkItem(WaitCallback? callBack, object? state)
    {
        lock (m_JobSyncRoot)
        {
            var worker = m_JobWorkerPool.Get();
            worker.job = callBack;
            worker.parameter = state;
            m_JobQueue.Enqueue(worker);
            Monitor.Pulse(m_JobSyncRoot);
        }
    }

    /// <summary>Drops what waits and returns when all running jobs are over. Not to be called by a job.</summary>
    public void Abort()
    {
        // Set before the threads are pulsed, so that one waking in Take sees it and leaves instead
        // of waiting again.
        m_Abort = true;
        lock (m_JobSyncRoot)
        {
            m_JobQueue.Clear();
            Monitor.PulseAll(m_JobSyncRoot);
        }

        LuaLock.Free(() =>
        {
            foreach (var thread in m_Threads) thread.Join();
        });
    }

    public void Run(object? threadIdx)
    {
        while (Take(out var job, out var parameter)) job.Tell(parameter, static (job, parameter) => job(parameter));
    }

    private bool Take(out WaitCallback? job, out object? parameter)
    {
        job = null;
        parameter = null;
        lock (m_JobSyncRoot)
        {
            while (m_JobQueue.Count == 0 && !m_Abort) Monitor.Wait(m_JobSyncRoot);
            // Tested before the queue is read, so an abort wins over jobs that still wait.
            if (m_Abort) return false;
            var worker = m_JobQueue.Dequeue();
            // Both values are copied out before the release, because the pool was given Clear as
            // its callbacks and may empty the holder.
            job = worker.job;
            parameter = worker.parameter;
            m_JobWorkerPool.Release(worker);
            return true;
        }
    }
}
